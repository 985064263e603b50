import { decryptEnvelope } from "../crypto/aes_envelope.ts";
import { anyAsText, type Infer, jsonMap, optional, record, text } from "../json/schema.ts";
import { logTime } from "./log_time.ts";

/** One line of the log, in the form in which it is also stored and sent. */
export const LogRecord = record({
  /** Local time: "2025-03-01T20:15:00.123" */
  timestamp: text,
  level: text,
  tag: text,
  message: text,
  data: optional(jsonMap),
  error: optional(anyAsText),
  stackTrace: optional(text),
});
export type LogRecord = Infer<typeof LogRecord>;

/** Reads a line of a log file, encrypted or plain; null when it holds no record. */
export async function decodeLogLine(line: string): Promise<LogRecord | null> {
  try {
    return await readJsonLine(line);
  } catch {
    return readPlainLine(line);
  }
}

async function readJsonLine(line: string): Promise<LogRecord> {
  const json = JSON.parse(line);
  const isEncrypted = "iv" in json && "cipher" in json;
  const found = LogRecord.fromJson(isEncrypted ? JSON.parse(await decryptEnvelope(json)) : json);
  if (!isTime(found.timestamp)) throw new Error("This is no log record");
  return found;
}

/** "[time][level][tag] message", whose message may go on in further lines */
function readPlainLine(line: string): LogRecord | null {
  const [, time = "", level, tag, message] =
    /^\[([^\]]+)\]\[([^\]]+)\]\[([^\]]+)\]\s([\s\S]*)/.exec(line) ?? [];
  if (message === undefined) return null;
  return LogRecord.create({ timestamp: isTime(time) ? time : logTime(new Date()), level, tag, message });
}

const isTime = (text: string) => !Number.isNaN(Date.parse(text));
