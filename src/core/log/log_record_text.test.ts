/*
 * Checks that a reply shortened by previewOf comes back whole through longTexts, while shortData
 * keeps the address but not the reply's ending.
 */
import { expect, test } from "vitest";
import { previewOf } from "../net/request_log.ts";
import { longTexts, shortData } from "./log_record_text.ts";

test("a long reply is read in short, and in full when asked for", () => {
  const reply = `${"x".repeat(5_000)} the end`;
  const data = { url: "/match", ...previewOf("responseBody", reply) };
  expect(longTexts(data)).toBe(reply);
  expect(shortData(data)).toContain("/match");
  expect(shortData(data)).not.toContain("the end");
});
