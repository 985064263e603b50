import { answerJobs } from "../../platform/ask_worker.ts";
import { readLogRecords } from "./log_reader.ts";

/** Deciphers a full log file, which takes a second, beside the page. */
answerJobs(({ file, limit }: { file: File; limit?: number }) => readLogRecords(file, limit));
