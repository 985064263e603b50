import type { LogRecord } from "./log_record.ts";

/** A record as people read it. */
export function logRecordText({
  timestamp,
  level,
  tag,
  message,
  data,
  error,
  stackTrace,
}: LogRecord): string {
  const lines = [`[${timestamp.slice(0, 23)}][${level}][${tag}] ${message}`];
  if (data && Object.keys(data).length > 0) lines.push(`Data: ${dataPreview(data)}`);
  if (data?.truncated === true) lines.push("DataTruncated: true");
  if (error) lines.push(`Error: ${error}`);
  if (stackTrace) lines.push(`StackTrace:\n${stackTrace}`);
  return lines.join("\n");
}

/** Long data comes with a short form of itself. */
const dataPreview = (data: Record<string, unknown>): string =>
  typeof data.preview === "string" ? data.preview : JSON.stringify(data);

/** Of a text that is too long to read, a record holds the beginning as "bodyPreview", and as "bodyFull" what there is. */
const isLongText = ([name]: [string, unknown]) => /full$/i.test(name);

/** The data without its long texts. */
export const shortData = (data: Record<string, unknown>): string =>
  dataPreview(Object.fromEntries(Object.entries(data).filter((member) => !isLongText(member))));

export const longTexts = (data: Record<string, unknown>): string =>
  Object.entries(data)
    .filter(isLongText)
    .map(([, text]) => text)
    .join("\n");
