import { logKeyBytes } from "../crypto/aes_envelope.ts";
import { bytesToBase64 } from "../crypto/base64.ts";

/** AES-256 in CBC mode, with a fresh IV for every record. `decryptEnvelope` reads it. */
export async function encryptLogRecord(text: string): Promise<{ iv: string; cipher: string }> {
  const iv = crypto.getRandomValues(new Uint8Array(16));
  const key = await crypto.subtle.importKey("raw", logKeyBytes, "AES-CBC", false, ["encrypt"]);
  const cipher = await crypto.subtle.encrypt({ name: "AES-CBC", iv }, key, new TextEncoder().encode(text));
  return { iv: bytesToBase64(iv), cipher: bytesToBase64(new Uint8Array(cipher)) };
}
