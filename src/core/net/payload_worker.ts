import { answerJobs } from "../../platform/worker_pool.ts";
import { decryptBlocks } from "./payload_blocks.ts";

answerJobs(decryptBlocks);
