import { Settings } from "../environment/settings.ts";
import { text } from "../json/schema.ts";
import { base64ToBytes } from "./base64.ts";

const utf8 = new TextEncoder();

/** The key under which log records and bundles are written. */
export const logKeyBytes = utf8.encode(Settings.logKey.slice(0, 32));

/** The text inside an envelope `{iv, cipher}`, both in Base64, written under the log key. */
export async function decryptEnvelope(envelope: Record<string, unknown>): Promise<string> {
  const iv = text.fromJson(envelope.iv);
  const cipher = text.fromJson(envelope.cipher);
  if (iv === "" || cipher === "") throw new Error("invalid encrypted payload");
  return decryptAesText(cipher, logKeyBytes, base64ToBytes(iv));
}

/** AES in CBC mode with PKCS7 padding. */
export async function decryptAesText(
  base64: string,
  keyBytes: Uint8Array<ArrayBuffer>,
  iv: Uint8Array<ArrayBuffer>,
): Promise<string> {
  const bytes = await crypto.subtle.decrypt(
    { name: "AES-CBC", iv },
    await importOnce(keyBytes),
    base64ToBytes(base64),
  );
  return new TextDecoder().decode(bytes);
}

const imported = new WeakMap<Uint8Array, Promise<CryptoKey>>();

/** A log file has thousands of records under the same key. */
function importOnce(keyBytes: Uint8Array<ArrayBuffer>): Promise<CryptoKey> {
  const key =
    imported.get(keyBytes) ?? crypto.subtle.importKey("raw", keyBytes, "AES-CBC", false, ["decrypt"]);
  imported.set(keyBytes, key);
  return key;
}
