/*
 * Runs `decryptBlocks` in a worker on the jobs that `GatewayCipher.decryptPayload` cuts.
 */
import { answerJobs } from "../../platform/ask_worker.ts";
import { decryptBlocks } from "./payload_blocks.ts";

answerJobs(decryptBlocks);
