/*
 * Stores log records as encrypted lines in files, each with a gzip copy beside it for uploads.
 * Opening removes what has expired and picks the path to write to; an append first moves on to a
 * new file if the current one is full, then writes the lines and their compressed copy. Both go to
 * the path in `current`, so appends have to run one after another, as Logger sees to. Reading
 * takes place in a worker where there is one.
 */
import { lightFormat } from "date-fns";
import { Files } from "../../platform/files.ts";
import { WorkerOnDemand } from "../../platform/worker_on_demand.ts";
import { complain } from "./complain.ts";
import { encryptLogRecord } from "./log_cipher.ts";
import workerUrl from "./log_reading_worker.ts?worker&url";
import type { LogRecord } from "./log_record.ts";

const folder = "documents/logs";

const reader = new WorkerOnDemand(workerUrl);
const fullSize = 5_242_880;
const keptFiles = 10;
const keptMs = 72 * 60 * 60 * 1_000;

export async function openLogFiles(): Promise<LogFiles> {
  const files = new LogFiles();
  try {
    await files.open();
  } catch (error) {
    complain(`日志写入文件失败: ${error}`);
  }
  return files;
}

/** The encrypted log files: one line for each record, a new file at every start and whenever one is full. */
export class LogFiles {
  /**
   * Set already here, so that records can still be appended when open() fails before it has chosen
   * a path.
   */
  private current = pathAt(new Date());

  async open(): Promise<void> {
    await deleteExpired();
    await this.startFile();
  }

  async append(records: readonly LogRecord[]): Promise<void> {
    if (await isFull(this.current)) await this.rotate();
    // Promise.all gives the lines in the order of the records, whichever is encrypted first.
    const lines = (await Promise.all(records.map(encryptedLine))).join("");
    await Files.append(this.current, lines);
    await this.appendCompressed(lines);
  }

  /** The names of the log files, newest first. */
  async list(): Promise<string[]> {
    const names = (await Files.list(folder)).map(({ name }) => name);
    // Leaves out the .gz copies. Names from logFileName hold the time at fixed width, so their
    // text order is their order in time.
    return names
      .filter((name) => /\.(slh|log)$/.test(name))
      .sort()
      .reverse();
  }

  find(name: string): Promise<File | null> {
    return Files.read(`${folder}/${name}`);
  }

  async read(name: string, limit?: number): Promise<LogRecord[]> {
    const file = await this.find(name);
    if (!file) return [];
    return globalThis.Worker
      ? reader.ask({ file, limit })
      : (await import("./log_reader.ts")).readLogRecords(file, limit);
  }

  /** Begins anew, with an empty file. */
  async clear(): Promise<void> {
    for (const { name } of await Files.list(folder)) await Files.remove(`${folder}/${name}`);
    await this.startFile();
  }

  private async startFile(): Promise<void> {
    const now = new Date();
    this.current = pathAt(now);
    // A full file may bear the name of this very millisecond: after 201500_000 comes 201500_001.
    // One that isn't full is continued.
    if (await isFull(this.current)) this.current = pathAt(new Date(now.getTime() + 1));
  }

  private async rotate(): Promise<void> {
    await this.startFile();
    await deleteExpired();
    // The new file doesn't exist until the append that follows, so ten older ones stay beside it.
    for (const name of (await this.list()).slice(keptFiles)) {
      await remove(name, "删除旧日志文件失败");
      await remove(`${name}.gz`, "删除旧日志文件失败");
    }
  }

  /** The copy for uploads. Gzip files can be strung together, so the copy grows with its file. */
  private async appendCompressed(lines: string): Promise<void> {
    try {
      const compressed = new Blob([lines]).stream().pipeThrough(new CompressionStream("gzip"));
      await Files.append(`${this.current}.gz`, await new Response(compressed).blob());
    } catch (error) {
      // Not thrown on: the lines are in the main file already, and Logger would queue them again
      // and write them twice.
      complain(`日志压缩失败: ${error}`);
    }
  }
}

/** "app_20250301_201500_123.slh" */
const logFileName = (date: Date): string => `app_${lightFormat(date, "yyyyMMdd_HHmmss_SSS")}.slh`;

const pathAt = (date: Date) => `${folder}/${logFileName(date)}`;

/**
 * A file that doesn't exist counts as empty.
 */
const isFull = async (path: string) => ((await Files.read(path))?.size ?? 0) >= fullSize;

/**
 * JSON escapes line breaks, so each record stays on one line, as the reader needs it.
 */
const encryptedLine = async (record: LogRecord) =>
  `${JSON.stringify(await encryptLogRecord(JSON.stringify(record)))}\n`;

async function deleteExpired(): Promise<void> {
  const oldest = Date.now() - keptMs;
  // Goes by the last change and not by the name, and takes the .gz copies along.
  for (const { name, lastModified } of await Files.list(folder)) {
    if (lastModified < oldest) await remove(name, "删除过期日志文件失败");
  }
}

/**
 * A file that can't be removed is only complained about, so the other removals and the waiting
 * append go on.
 */
async function remove(name: string, complaint: string): Promise<void> {
  try {
    await Files.remove(`${folder}/${name}`);
  } catch (error) {
    complain(`${complaint}: ${error}`);
  }
}
