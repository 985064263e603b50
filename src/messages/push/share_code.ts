import { decryptAesText } from "../../core/crypto/aes_envelope.ts";
import { Settings } from "../../core/environment/settings.ts";

/** The text of a share code that somebody copied from a message. */
export function decryptShareCode(cipherText: string): Promise<string> {
  const { key, iv } = Settings.shareCode;
  const utf8 = new TextEncoder();
  return decryptAesText(cipherText, utf8.encode(key), utf8.encode(iv));
}
