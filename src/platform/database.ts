import workerUrl from "./database_worker.ts?worker&url";
import { WorkerOnDemand } from "./worker_on_demand.ts";

const worker = new WorkerOnDemand(workerUrl);

/** The app's SQLite database. Its code, 420 KB, is loaded with the first statement. */
export const Database = {
  /** Runs statements. Values fill the first one that has a "?"; the rows are those of the first that gives any. */
  run: <Row>(sql: string, values: (string | number)[]) => worker.ask<Row[]>({ sql, values }),
};
