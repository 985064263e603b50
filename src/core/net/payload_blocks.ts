import { bytesToBase64 } from "../crypto/base64.ts";
import {
  blockBytes,
  decryptBlock,
  encryptBlock,
  type PrivateKey,
  type PublicKey,
  roomInBlock,
} from "../crypto/rsa.ts";

/** The blocks of a text, each in Base64. A block ends between two characters, never inside one. */
export function encryptText(key: PublicKey, text: string): string {
  const bytes = new TextEncoder().encode(text);
  let blocks = "";
  for (let start = 0, end = 0; start < bytes.length; start = end) {
    end = Math.min(start + roomInBlock(key), bytes.length);
    while (isInsideCharacter(bytes[end])) end--;
    blocks += bytesToBase64(encryptBlock(key, bytes.subarray(start, end)));
  }
  return blocks;
}

const isInsideCharacter = (byte = 0): boolean => (byte & 0b1100_0000) === 0b1000_0000;

interface CipherJob {
  key: PrivateKey;
  blocks: Uint8Array;
}

/** The bytes in these blocks. A rest shorter than a block counts only when it can be read. */
export function decryptBlocks({ key, blocks }: CipherJob): Uint8Array {
  const length = blockBytes(key);
  const content = new Uint8Array(blocks.length);
  let end = 0;
  for (let at = 0; at < blocks.length; at += length) {
    const block = blocks.subarray(at, at + length);
    const part = decryptBlock(key, block);
    if (part) {
      content.set(part, end);
      end += part.length;
    } else if (block.length === length) throw new Error("A block of the reply can't be decrypted");
  }
  return content.slice(0, end);
}
