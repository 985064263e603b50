type Answer<Row> = { rows: Row[] } | { error: string };

let worker: Worker | undefined;

/** The app's SQLite database. Its code, 420 KB, is loaded with the first statement. */
export const Database = {
  /** Runs statements separated by ";". Values fill the first one that has "?"; rows come from the first that gives any. */
  run<Row>(sql: string, values: (string | number)[]): Promise<Row[]> {
    worker ??= new Worker(new URL("./database_worker.ts", import.meta.url), { type: "module" });
    const asked = worker;
    const { port1: port, port2: portOfWorker } = new MessageChannel();
    return new Promise((resolve, reject) => {
      const fail = () => {
        asked.terminate();
        if (worker === asked) worker = undefined; // the next statement tries again
        reject(new Error("The database could not be loaded"));
      };
      asked.addEventListener("error", fail);
      port.onmessage = ({ data }: MessageEvent<Answer<Row>>) => {
        asked.removeEventListener("error", fail);
        port.close();
        if ("rows" in data) resolve(data.rows);
        else reject(new Error(data.error));
      };
      asked.postMessage({ sql, values }, [portOfWorker]);
    });
  },
};
