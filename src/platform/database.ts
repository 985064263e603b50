import { askWorker } from "./ask_worker.ts";

let worker: Worker | undefined;

/** The app's SQLite database. Its code, 420 KB, is loaded with the first statement. */
export const Database = {
  /** Runs statements. Values fill the first one that has a "?"; the rows are those of the first that gives any. */
  run<Row>(sql: string, values: (string | number)[]): Promise<Row[]> {
    worker ??= startWorker();
    return askWorker(worker, { sql, values });
  },
};

function startWorker() {
  const started = new Worker(new URL("./database_worker.ts", import.meta.url), { type: "module" });
  started.addEventListener("error", () => {
    started.terminate();
    worker = undefined; // the next statement tries again
  });
  return started;
}
