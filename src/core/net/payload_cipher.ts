import { WorkerPool } from "../../platform/worker_pool.ts";
import { base64ToBytes } from "../crypto/base64.ts";
import { readPrivateKey, readPublicKey } from "../crypto/pem_key.ts";
import { blockBytes } from "../crypto/rsa.ts";
import { tryDecodeJsonMap } from "../json/json_text.ts";
import { limitedCode } from "./api_response.ts";
import { fetchKeyFiles } from "./key_files.ts";
import { decryptBlocks, encryptText } from "./payload_blocks.ts";
import workerUrl from "./payload_worker.ts?worker&url";
import { TransportError } from "./text_request.ts";

/** A worker that gets fewer blocks costs more than it saves; one that gets more keeps short replies waiting. */
const fewestBlocks = 8;
const mostBlocks = 32;

async function fetchKeys(cache: RequestCache) {
  const [publicPem = "", privatePem = ""] = await fetchKeyFiles(cache);
  return { publicKey: readPublicKey(publicPem), privateKey: readPrivateKey(privatePem) };
}

/** Encrypts what goes through the backend's gateway, and decrypts what comes back. */
export class GatewayCipher {
  private keys: ReturnType<typeof fetchKeys> | undefined;
  private keysInCache: RequestCache = "default";
  private readonly workers = new WorkerPool(workerUrl, decryptBlocks);

  /** Start-up does this before the first call. Where it failed, each call tries again. */
  loadKeys(): ReturnType<typeof fetchKeys> {
    this.workers.prepare();
    this.keys ??= fetchKeys(this.keysInCache).catch((error) => {
      this.forgetKeys(); // the browser may have kept what is no key
      throw error;
    });
    return this.keys;
  }

  /** The next call loads them anew. */
  forgetKeys(): void {
    this.keys = undefined;
    this.keysInCache = "reload";
  }

  async encryptPayload(data: unknown): Promise<string> {
    const { publicKey } = await this.loadKeys();
    return encryptText(publicKey, JSON.stringify({ d: data }));
  }

  async decryptPayload(text: string): Promise<string> {
    const { privateKey: key } = await this.loadKeys();
    const bytes = base64ToBytes(text);
    const length = blockBytes(key);
    const fairShare = Math.ceil(bytes.length / length / this.workers.size);
    const share = Math.min(Math.max(fewestBlocks, fairShare), mostBlocks) * length;
    const isShort = bytes.length <= share;
    const jobs = [];
    for (let at = 0; at < bytes.length; at += share) {
      jobs.push(this.workers.run({ key, blocks: bytes.slice(at, at + share) }, { isShort }));
    }
    const utf8 = new TextDecoder("utf-8", { fatal: true });
    const parts = (await Promise.all(jobs)).map((part) => utf8.decode(part, { stream: true }));
    return parts.join("") + utf8.decode();
  }

  /**
   * Why a call has failed, in the backend's own words if there are any. One whose answer is of no use may have new keys; one
   * that can't be reached, or has too much to do, says nothing about them.
   */
  async passOn({ message, status, body }: TransportError): Promise<never> {
    // Nobody waits for new keys only to read why he has failed.
    const reply = this.keys ? await this.decryptToMap(body) : null;
    if (!reply && status !== null && status !== limitedCode) this.forgetKeys();
    throw new TransportError(message, status, reply ? JSON.stringify(reply) : body);
  }

  /** Null when the reply can't be decrypted or holds no JSON object. */
  async decryptToMap(text: string | null): Promise<Record<string, unknown> | null> {
    try {
      return text === null ? null : tryDecodeJsonMap(await this.decryptPayload(text));
    } catch {
      return null;
    }
  }
}

export const PayloadCipher = new GatewayCipher();
