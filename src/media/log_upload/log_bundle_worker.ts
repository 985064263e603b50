/*
 * Runs the writing of log bundles in a worker, off the page's main thread.
 */
import { answerJobs } from "../../platform/ask_worker.ts";
import { writeLogBundle } from "./log_bundle.ts";

answerJobs(writeLogBundle);
