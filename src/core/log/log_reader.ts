import { decodeLogLine, type LogRecord } from "./log_record.ts";

/** The records of a log file, oldest first; with a limit only the last ones. What holds no record is left out. */
export async function readLogRecords(file: Blob, limit = Number.POSITIVE_INFINITY): Promise<LogRecord[]> {
  const text = await file.text();
  const lines = text
    .split(text.includes("\n---\n") ? "\n---\n" : "\n")
    .map((line) => line.trim())
    .filter((line) => line !== "");
  const records = await Promise.all(lines.slice(-Math.min(limit, lines.length)).map(decodeLogLine));
  return records.filter((record) => record !== null);
}
