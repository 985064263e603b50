import {
  constants,
  createPrivateKey,
  createPublicKey,
  generateKeyPairSync,
  type KeyObject,
  privateDecrypt,
  publicEncrypt,
} from "node:crypto";
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";

/** The backend's side of the encrypted gateway. The demo uses one RSA key pair for both directions. */
export class PayloadCipher {
  private readonly privateKey: KeyObject;
  private readonly publicKey: KeyObject;
  /** Bytes of an encrypted block. */
  private readonly blockSize: number;

  constructor(readonly privatePem: string) {
    this.privateKey = createPrivateKey(privatePem);
    this.publicKey = createPublicKey(privatePem);
    this.blockSize = Math.ceil(this.publicKey.asymmetricKeyDetails!.modulusLength! / 8);
  }

  get publicPem(): string {
    return this.publicKey.export({ type: "spki", format: "pem" }).toString();
  }

  /** A request is a row of Base64 texts, one for each block. */
  decryptRequest(text: string): string {
    const lengthOfBlock = Math.ceil(this.blockSize / 3) * 4;
    const blocks = [];
    for (let start = 0; start < text.length; start += lengthOfBlock)
      blocks.push(this.decryptBlock(Buffer.from(text.slice(start, start + lengthOfBlock), "base64")));
    return Buffer.concat(blocks).toString();
  }

  /** A reply is one Base64 text of all blocks. */
  encryptReply(text: string): string {
    const plain = Buffer.from(text);
    const room = this.blockSize - 11;
    const key = { key: this.publicKey, padding: constants.RSA_PKCS1_PADDING };
    const blocks = [];
    for (let start = 0; start < plain.length; start += room)
      blocks.push(publicEncrypt(key, plain.subarray(start, start + room)));
    return Buffer.concat(blocks).toString("base64");
  }

  /** Node refuses to strip this padding in private decryption: it is 0, 2, random bytes other than 0, and a 0. */
  private decryptBlock(block: Buffer): Buffer {
    const padded = privateDecrypt({ key: this.privateKey, padding: constants.RSA_NO_PADDING }, block);
    const end = padded.indexOf(0, 2);
    if (padded[0] !== 0 || padded[1] !== 2 || end < 10) throw new Error("not encrypted with this key");
    return padded.subarray(end + 1);
  }
}

/** The key pair of this working copy, made at its first start. */
export function loadPrivateKey(file: string): string {
  try {
    const kept = readFileSync(file, "utf8");
    createPrivateKey(kept);
    return kept;
  } catch {} // there is none yet, or a full disk has cut it off
  const { privateKey } = generateKeyPairSync("rsa", { modulusLength: 2048 });
  const pem = privateKey.export({ type: "pkcs8", format: "pem" }).toString();
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, pem, { mode: 0o600 });
  return pem;
}
