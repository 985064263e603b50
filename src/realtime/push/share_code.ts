import { Settings } from "../../core/config/settings.ts";
import { decryptAesText } from "../../core/net/aes_envelope.ts";

/** The text of a share code that somebody copied from a message. */
export function decryptShareCode(cipherText: string): Promise<string> {
  const { key, iv } = Settings.shareCode;
  const utf8 = new TextEncoder();
  return decryptAesText(cipherText, utf8.encode(key), utf8.encode(iv));
}
