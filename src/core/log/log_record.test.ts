/*
 * Checks which lines of a log file decodeLogLine turns into records: encrypted, plain JSON and
 * bracketed text, with null for the rest.
 */
import { expect, test } from "vitest";
import { encryptLogRecord } from "./log_cipher.ts";
import { decodeLogLine } from "./log_record.ts";

const record = {
  timestamp: "2025-03-01T20:15:00.123",
  level: "warning",
  tag: "Router",
  message: "走错了",
  data: { path: "/main" },
  error: null,
  stackTrace: null,
};
/**
 * The bracketed form has no place for data.
 */
const plain = { ...record, data: null };
const found = { level: "warning", tag: "Router" };

// What fails as JSON is tried as bracketed text, so {"a":1} gives null only after matching
// neither. An unreadable time doesn't cost the record: the present time takes its place.
test.each([
  ["encrypted", JSON.stringify(await encryptLogRecord(JSON.stringify(record))), record],
  ["plain JSON", JSON.stringify(record), record],
  ["plain text", `[${record.timestamp}][warning][Router] 走错了`, plain],
  [
    "several lines",
    `[${record.timestamp}][warning][Router] 走错了\nagain`,
    { ...plain, message: "走错了\nagain" },
  ],
  [
    "an unreadable time",
    "[yesterday][warning][Router] x",
    { ...found, timestamp: expect.stringMatching(/^20/) },
  ],
  ["an empty iv", '{"iv":"","cipher":"AAAA"}', null],
  ["another JSON", '{"a":1}', null],
  ["no record at all", "hello", null],
])("a line with %s", async (_name, line, expected) => {
  const decoded = await decodeLogLine(line);
  if (expected === null) expect(decoded).toBeNull();
  else expect(decoded).toMatchObject(expected);
});
