import sqlite3InitModule from "@sqlite.org/sqlite-wasm";
import wasmUrl from "@sqlite.org/sqlite-wasm/sqlite3.wasm?url";

/** The worker behind `Database`. */

interface Statement {
  sql: string;
  values: (string | number)[];
}

// A build renames the file of SQLite, which has no other way to learn where it is.
declare const sqlite3InitModuleState: { wasmFilename: string };
sqlite3InitModuleState.wasmFilename = wasmUrl;
// It warns that the page shares no memory, which this way of storing doesn't need.
Object.assign(self, { sqlite3ApiConfig: { warn: () => {} } });
const sqlite = sqlite3InitModule();
/** A page that the phone has frozen may keep the database for ever. */
const patienceMs = 2_000;
const waiting: MessageEvent<Statement>[] = [];

// SQLite gives no answer when its file can't be fetched. The page hears of it by an error of the worker.
self.onunhandledrejection = ({ reason }) => {
  throw reason;
};

self.onmessage = (event: MessageEvent<Statement>) => {
  if (waiting.push(event) === 1) void answerWaiting();
};
self.postMessage("started");

async function answerWaiting() {
  try {
    await sqlite; // the other pages don't have to wait for its code
    await navigator.locks.request("database", { signal: AbortSignal.timeout(patienceMs) }, runWaiting);
  } catch (error) {
    for (const { ports } of waiting.splice(0)) ports[0]?.postMessage({ error: String(error) });
    // Somebody holds one of the files. SQLite keeps those that it has got, from every page, until this worker ends.
    if ((error as Error).name === "NoModificationAllowedError") throw error;
  }
}

/** Only one page at a time can open the file, so it is closed again as soon as nothing waits. */
async function runWaiting() {
  const files = await (await sqlite).installOpfsSAHPoolVfs({ directory: "database", initialCapacity: 3 });
  await files.unpauseVfs();
  const database = new files.OpfsSAHPoolDb("/app.sqlite");
  try {
    for (const { data, ports } of waiting) {
      const options = { bind: data.values, rowMode: "object", returnValue: "resultRows" } as const;
      ports[0]?.postMessage({ result: database.exec(data.sql, options) });
    }
    waiting.length = 0;
  } finally {
    database.close();
    files.pauseVfs();
  }
}
