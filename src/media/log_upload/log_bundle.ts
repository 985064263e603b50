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

// No look-behinds: iPhones below iOS 16.4 can't read them, nor the file around them.
const phoneNumbers = /(^|\D)(1[3-9]\d)[ -]?\d{4}[ -]?(\d{4})(?!\d)/g;
/** Of a person: a region, the day of his birth, a number and a check digit. */
const identityNumbers = /(^|\D)([1-9]\d{5})(?:19|20)\d\d[01]\d[0-3]\d\d{2}(\d[\dXx])(?!\d)/g;
const perhapsCardNumbers = /(^|\D)(\d{4}(?:[ -]?\d{4}){3}(?:[ -]?\d{1,3})?)(?!\d)/g;

/** Tells the numbers of bank cards from other long ones, such as the ids of messages, apart from one in ten. */
function isCardNumber(number: string): boolean {
  const digits = [...number.replace(/\D/g, "")].reverse().map(Number);
  const sum = digits.reduce((total, digit, place) => {
    const weighed = place % 2 === 0 ? digit : digit * 2;
    return total + (weighed > 9 ? weighed - 9 : weighed);
  }, 0);
  return sum % 10 === 0;
}

export const withoutSecrets = (text: string, secrets: readonly string[]): string =>
  secrets
    .filter((secret) => secret !== "")
    .reduce((masked, secret) => masked.replaceAll(secret, "***"), text)
    .replace(identityNumbers, "$1$2**********$3")
    .replace(perhapsCardNumbers, (found, before, number) =>
      isCardNumber(number) ? `${before}****${number.slice(-4)}` : found,
    )
    .replace(phoneNumbers, "$1$2****$3");
