import { constants, generateKeyPairSync, type KeyObject, privateDecrypt, publicEncrypt } from "node:crypto";
import { expect, test, vi } from "vitest";
import { askForKeyFiles } from "./key_files.ts";
import { GatewayCipher } from "./payload_cipher.ts";
import { TransportError } from "./text_request.ts";

/** A cipher that has loaded the app's side of a new key pair, and the other side. */
function cipherWithKeys(modulusLength: number, form: "long" | "short" = "long") {
  const { publicKey, privateKey } = generateKeyPairSync("rsa", { modulusLength });
  const pem = (key: KeyObject, type: "spki" | "pkcs8" | "pkcs1") =>
    key.export({ type, format: "pem" }) as string;
  const files: Record<string, string> = {
    "/assets/certificate/public.pem": pem(publicKey, form === "long" ? "spki" : "pkcs1"),
    "/assets/certificate/private.pem": pem(privateKey, form === "long" ? "pkcs8" : "pkcs1"),
  };
  vi.stubGlobal("fetch", async (path: string) => new Response(files[path]));
  const blockLength = modulusLength / 8;

  const read = (text: string) => {
    const pieces = text.match(new RegExp(`.{${Math.ceil(blockLength / 3) * 4}}`, "g")) ?? [];
    return pieces.map((piece) => {
      const raw = privateDecrypt(
        { key: privateKey, padding: constants.RSA_NO_PADDING },
        Buffer.from(piece, "base64"),
      );
      expect([...raw.subarray(0, 2)]).toEqual([0, 2]);
      const end = raw.indexOf(0, 2);
      expect(end).toBeGreaterThanOrEqual(10);
      return raw.subarray(end + 1);
    });
  };
  const blocksOf = (text: string) => {
    const bytes = Buffer.from(text);
    const room = blockLength - 11;
    return Array.from({ length: Math.ceil(bytes.length / room) }, (_, at) =>
      publicEncrypt(
        { key: publicKey, padding: constants.RSA_PKCS1_PADDING },
        bytes.subarray(at * room, (at + 1) * room),
      ),
    );
  };
  return { cipher: new GatewayCipher(), room: blockLength - 11, read, blocksOf };
}

const base64 = (blocks: Buffer[]) => Buffer.concat(blocks).toString("base64");

test.each([
  [1024, "short"],
  [2048, "long"],
  [3072, "long"],
] as const)(
  "the backend reads what the app writes, and the other way round (%i bits)",
  async (bits, form) => {
    const { cipher, room, read, blocksOf } = cipherWithKeys(bits, form);
    const wholeBlocks = "x".repeat(2 * room - '{"d":""}'.length);
    const manyBlocks = { teams: "红星😀".repeat(400) };
    for (const data of ["", wholeBlocks, `${wholeBlocks}x`, manyBlocks, null]) {
      const json = JSON.stringify({ d: data });
      const parts = read(await cipher.encryptPayload(data));
      expect(Buffer.concat(parts).toString()).toBe(json);
      expect(parts.every((part) => part.length <= room && !part.toString().includes("\ufffd"))).toBe(true);
      expect(await cipher.decryptToMap(base64(blocksOf(json)))).toEqual({ d: data });
    }
  },
  30_000, // a busy machine takes long to make a long key
);

test("a reply that was changed on its way is no reply", async () => {
  const { cipher, room, blocksOf } = cipherWithKeys(1024);
  // Without its second block this would still be an object.
  const blocks = blocksOf(`${'{"a":1,'.padEnd(room)}${'"b":2,'.padEnd(room)}"c":3}`);
  expect(await cipher.decryptToMap(base64(blocks))).toEqual({ a: 1, b: 2, c: 3 });
  const spoilt = [blocks[0]!, Buffer.alloc(128, 7), blocks[2]!];

  const replies = [null, "", "<html>", base64(spoilt), base64(blocks).slice(0, 400), base64(blocksOf("[1]"))];
  for (const reply of replies) expect(await cipher.decryptToMap(reply)).toBeNull();
  expect(await cipher.decryptToMap(base64([...blocks, Buffer.from("rest")]))).toEqual({ a: 1, b: 2, c: 3 });
});

test.each([false, true])(
  "keys that could not be loaded are loaded with the next call (ahead: %s)",
  async (isAhead) => {
    const { cipher } = cipherWithKeys(1024);
    const answer = globalThis.fetch;
    // Something has answered in the server's place, and the browser has kept that.
    vi.stubGlobal("fetch", async (path: string, { cache }: RequestInit) =>
      cache === "reload" ? answer(path) : new Response("<!doctype html>"),
    );
    if (isAhead) askForKeyFiles();
    await expect(cipher.encryptPayload(1)).rejects.toThrow("This is no RSA key in a PEM file");
    expect(await cipher.encryptPayload(1)).toHaveLength(172);
  },
);

test.each([
  ["the backend's own words", '{"c":401}', true],
  ["a proxy's page", "<html>", false],
])("a failed call tells %s", async (_, text, isEncrypted) => {
  const { cipher, blocksOf } = cipherWithKeys(1024);
  const body = isEncrypted ? base64(blocksOf(text)) : text;
  const failure = new TransportError("服务器异常（401）", 401, body);
  await cipher.loadKeys();
  await expect(cipher.passOn(failure)).rejects.toMatchObject({ status: 401, body: text });
});

test.each([
  ["a proxy has answered", 503, 4],
  ["the backend has too much to do", 429, 2],
])("who hears that %s doesn't wait for new keys", async (_, status, filesAskedFor) => {
  const { cipher } = cipherWithKeys(1024);
  const fetchFile = vi.fn(globalThis.fetch);
  vi.stubGlobal("fetch", fetchFile);
  await cipher.loadKeys();
  const failure = new TransportError("", status, "<html>");
  await Promise.allSettled([1, 2].map(() => cipher.passOn(failure)));
  expect(fetchFile).toHaveBeenCalledTimes(2);
  await cipher.encryptPayload(1);
  expect(fetchFile).toHaveBeenCalledTimes(filesAskedFor);
});

test("after a failed call the backend's new keys are used", async () => {
  const { cipher, read: readOld } = cipherWithKeys(1024);
  readOld(await cipher.encryptPayload(1));
  const { read } = cipherWithKeys(1024);
  cipher.forgetKeys();
  expect(String(read(await cipher.encryptPayload(1))[0])).toBe('{"d":1}');
});
