import { createCipheriv, randomBytes } from "node:crypto";
import { expect, test } from "vitest";
import { Settings } from "../environment/settings.ts";
import { decryptEnvelope } from "./aes_envelope.ts";

test("an envelope is opened with the log key", async () => {
  const iv = randomBytes(16);
  const aes = createCipheriv("aes-256-cbc", Settings.logKey.slice(0, 32), iv);
  const cipher = aes.update("日志", "utf8", "base64") + aes.final("base64");
  const envelope = { iv: iv.toString("base64"), cipher };
  expect(await decryptEnvelope(envelope)).toBe("日志");
  await expect(decryptEnvelope({ cipher })).rejects.toThrow("invalid encrypted payload");
  await expect(decryptEnvelope({ ...envelope, cipher: "AAAA" })).rejects.toThrow();
});
