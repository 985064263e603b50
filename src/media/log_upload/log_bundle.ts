import { encryptLogRecord } from "../../core/log/log_cipher.ts";
import { readLogRecords } from "../../core/log/log_reader.ts";
import type { LogRecord } from "../../core/log/log_record.ts";
import { logRecordText } from "../../core/log/log_record_text.ts";

/** Everything that a bundle is made of, as a worker can take it. */
export interface LogBundle {
  meta: Record<string, unknown>;
  memoryLogs: readonly LogRecord[];
  files: readonly File[];
  /** Of each file so many records, the last ones. */
  fileLogLimit: number;
  /** What must not leave the phone, wherever somebody has written it down. */
  secrets: readonly string[];
}

/** Writes one text of it all, encrypted under the log key and compressed. */
export async function writeLogBundle(bundle: LogBundle): Promise<Blob> {
  const envelope = JSON.stringify(
    await encryptLogRecord(withoutSecrets(await compose(bundle), bundle.secrets)),
  );
  return new Response(new Blob([envelope]).stream().pipeThrough(new CompressionStream("gzip"))).blob();
}

async function compose({ meta, memoryLogs, files, fileLogLimit }: LogBundle): Promise<string> {
  const lines = ["=== Meta ==="];
  for (const [name, value] of Object.entries(meta))
    lines.push(`${name}: ${typeof value === "object" ? JSON.stringify(value) : value}`);
  lines.push("", `=== MemoryLogs(count=${memoryLogs.length}) ===`);
  for (const record of memoryLogs) lines.push(logRecordText(record), "---");
  lines.push("", `=== FileLogs(files=${files.length}) ===`);
  for (const file of files) {
    lines.push(`--- file: ${file.name} ---`);
    for (const record of await readLogRecords(file, fileLogLimit).catch(() => []))
      lines.push(logRecordText(record), "---");
    lines.push("");
  }
  return lines.join("\n");
}

const phoneNumbers = /(?<!\d)(1[3-9]\d)\d{4}(\d{4})(?!\d)/g;

export const withoutSecrets = (text: string, secrets: readonly string[]): string =>
  secrets
    .filter((secret) => secret !== "")
    .reduce((masked, secret) => masked.replaceAll(secret, "***"), text)
    .replace(phoneNumbers, "$1****$2");
