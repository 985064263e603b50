import { createCipheriv } from "node:crypto";
import { expect, test } from "vitest";
import { decryptShareCode } from "./share_code.ts";

test("a share code is read with the server's key", async () => {
  const aes = createCipheriv("aes-128-cbc", "QmRwPsdlv%gb5912", "8147Pemvod&rtxqz");
  const code = aes.update('{"path":"/live"}', "utf8", "base64") + aes.final("base64");
  expect(await decryptShareCode(code)).toBe('{"path":"/live"}');
});
