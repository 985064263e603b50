/*
 * Runs the demo server on a real port and checks it from outside, over fetch and websockets. Each
 * test gets a new server and backend with a few small routes, and shares the variables that the
 * setup fills: the current backend, the counter of calls and the address. Faults are ordered
 * through the server's own control requests, while pushes and sign-ins go straight to the backend
 * object.
 */
import { constants, generateKeyPairSync, publicEncrypt } from "node:crypto";
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { Refusal } from "../answers.ts";
import { Backend } from "../backend.ts";
import { DemoServer } from "./demo_server.ts";
import { PayloadCipher } from "./payload_cipher.ts";

const { privateKey, publicKey } = generateKeyPairSync("rsa", { modulusLength: 1024 });
const cipher = new PayloadCipher(privateKey.export({ type: "pkcs8", format: "pem" }).toString());
/**
 * A key of 1024 bits gives blocks of 128 bytes, of which the padding takes at least 11, so 117 are
 * left for text.
 */
const blockSize = 128;

let backend: Backend;
let calls = 0;
let address = "";
let stop: () => void;

beforeEach(async () => {
  calls = 0;
  const demo = new DemoServer(cipher, (parts) => {
    // A reset calls this function again, and the assignment lets a test go on with the new backend
    // instead of the closed one.
    backend = new Backend(parts);
    backend.on("/echo", (data) => data);
    backend.on("/count", () => ++calls);
    backend.serve("/goal.mp4", () => ({ type: "video/mp4", body: "0123456789" }));
    backend.on("/refuse", () => {
      throw new Refusal(1003, "请先实名认证");
    });
    return backend;
  });
  const server = createServer((request, response) =>
    demo.handle(request, response, () => response.writeHead(404).end("not the backend's")),
  );
  server.on("upgrade", (request, socket, head) => demo.upgrade(request, socket, head));
  await once(server.listen(0), "listening");
  address = `localhost:${(server.address() as AddressInfo).port}`;
  stop = () => {
    server.close();
    server.closeAllConnections();
  };
});

afterEach(() => stop());

const request = (path: string, body: unknown, headers: Record<string, string> = {}) =>
  fetch(`http://${address}${path}`, { method: "POST", body: JSON.stringify(body), headers });
const post = async (path: string, d: unknown = {}) => (await request(path, { d, m: "" })).json();
const order = (what: string, body: unknown) => request(`/demo/${what}`, body);

/** As the app does it: blocks of whole characters, each a Base64 text of its own. */
function encrypt(text: string): string {
  const blocks = [""];
  // The loop goes by code points, so no character is split between blocks. Of characters with 3
  // bytes in UTF-8, 39 fill the 117 bytes exactly, and the 40th opens a new block.
  for (const character of text)
    if (Buffer.byteLength(blocks.at(-1) + character) <= blockSize - 11)
      blocks[blocks.length - 1] += character;
    else blocks.push(character);
  const key = { key: publicKey, padding: constants.RSA_PKCS1_PADDING };
  return blocks.map((block) => publicEncrypt(key, Buffer.from(block)).toString("base64")).join("");
}

/** A reply is one Base64 text; cut into one for each block, the request's reader can read it. */
function decrypt(reply: string): unknown {
  const bytes = Buffer.from(reply, "base64");
  let blocks = "";
  // 128 bytes make a Base64 text of 172 characters, padding included, which is the length by which
  // decryptRequest cuts. In the undivided reply 172 characters hold 129 bytes, so the cuts would
  // miss the blocks.
  for (let start = 0; start < bytes.length; start += blockSize)
    blocks += bytes.subarray(start, start + blockSize).toString("base64");
  return JSON.parse(cipher.decryptRequest(blocks));
}

async function postEncrypted(uri: string, d: unknown): Promise<unknown> {
  const reply = await request("/h5/pao/inter", { uri, m: encrypt(JSON.stringify({ d })) });
  return decrypt(await reply.text());
}

// The wrapper around d takes 8 of the 117 bytes, so 109 letters make a request of exactly one full
// block.
test.each([
  ["Chinese text over many blocks", { text: "曼城 3:2 逆转利物浦！".repeat(40) }],
  ["a text of exactly one block", "x".repeat(blockSize - 11 - '{"d":""}'.length)],
  ["a bare number", 11],
])("the encrypted gateway carries %s both ways", async (_, data) => {
  expect(await postEncrypted("/echo", data)).toEqual({ c: 200, m: "", t: "", d: data });
});

test("a refusal reaches the user on both roads, and so does a path that nobody serves", async () => {
  const refused = { c: 1003, m: "请先实名认证", t: "请先实名认证", d: null };
  expect(await post("/refuse")).toEqual(refused);
  expect(await postEncrypted("/refuse", null)).toEqual(refused);
  expect(await post("/nowhere")).toMatchObject({ c: 404, t: "演示后端没有这个接口：/nowhere" });
});

// The video has 10 bytes, 0 to 9. An end of 90 is lowered to 9, "-3" starts at 10 - 3 = 7, and a
// start at 10 lies behind the last byte, hence 416.
test.each([
  [undefined, 200, "0123456789", null],
  ["bytes=0-", 206, "0123456789", "bytes 0-9/10"],
  ["bytes=4-6", 206, "456", "bytes 4-6/10"],
  ["bytes=8-90", 206, "89", "bytes 8-9/10"],
  ["bytes=-3", 206, "789", "bytes 7-9/10"],
  ["bytes=10-", 416, "", "bytes */10"],
])("a browser that asks for %s of a video gets that part", async (range, status, body, part) => {
  const reply = await fetch(`http://${address}/goal.mp4`, { headers: range ? { range } : {} });
  expect([reply.status, await reply.text(), reply.headers.get("content-range")]).toEqual([
    status,
    body,
    part,
  ]);
});

test("faults spoil the replies they were ordered for, and no others", async () => {
  // The path spares /echo, and after two failures the third call of /count gets through. It
  // returns 1 because a status fault never reaches the route.
  await order("fault", { kind: "status", path: "/count", status: 503, times: 2 });
  expect(await post("/echo", 1)).toMatchObject({ d: 1 });
  expect((await request("/count", {})).status).toBe(503);
  expect((await request("/count", {})).status).toBe(503);
  expect(await post("/count")).toMatchObject({ d: 1 });

  await order("fault", { kind: "refuse", code: 500, tip: "稍后再试" });
  expect(await postEncrypted("/count", null)).toMatchObject({ c: 500, t: "稍后再试" });
  // The stored reply comes back without running the route, so the counter stays at 1. The refusal
  // before it was not stored as the latest reply.
  await order("fault", { kind: "repeat" });
  expect(await post("/count")).toMatchObject({ d: 1 });
  expect(calls).toBe(1);

  // From here on the work is done, only its answer is lost.
  await order("fault", { kind: "garble" });
  await expect(post("/count")).rejects.toThrow(SyntaxError);
  await order("fault", { kind: "cut" });
  await expect(post("/count")).rejects.toThrow("terminated");
  expect(calls).toBe(3);
});

async function connect(uuid: string): Promise<{ app: WebSocket; frames: unknown[] }> {
  const app = new WebSocket(`ws://${address}/websocket?uuid=${uuid}`);
  const frames: unknown[] = [];
  // Listening starts before the wait for "open", so that a frame sent right after it is not
  // missed.
  app.on("message", (text) => frames.push(JSON.parse(String(text))));
  await once(app, "open");
  return { app, frames };
}

test("a push follows the user, also to a phone whose uuid changed since its websocket opened", async () => {
  const [zhou, lin] = ["13800000001", "13800000002"].map(
    (phone) => backend.users.findBy((user) => user.phone === phone)!,
  );
  const phone = await connect("first");
  const other = await connect("other");
  // The calls change their uuid from "first" to "second" but keep their slhid, while the websocket
  // was opened with "first".
  const call = (uuid: string, authorization: string) =>
    request("/echo", {}, { uuid, slhid: "phone", authorization });
  await call("first", backend.users.signIn(zhou!));
  backend.push({ userId: zhou!.id }, { type: 7, data: "for Zhou" });
  await call("second", "");
  backend.push({ userId: zhou!.id }, { type: 7, data: "after the logout" });
  await call("second", backend.users.signIn(lin!));
  backend.push({ userId: lin!.id }, { type: 7, data: "for Lin" });
  backend.push("everyone", { type: 7, data: "for all" });

  await vi.waitFor(() => expect(other.frames).toHaveLength(1));
  expect(phone.frames).toMatchObject([{ data: "for Zhou" }, { data: "for Lin" }, { data: "for all" }]);
});

test("the websocket answers heartbeats, knows their live room, and is gone with the backend until it comes back", async () => {
  const { app, frames } = await connect("phone");
  app.send(JSON.stringify({ type: 1, uid: 42, tag: 1, data: "7" }));
  app.send("no JSON");
  await vi.waitFor(() => expect(frames).toEqual([{ type: 1, uid: 42 }]));
  // Room 8 comes first on purpose: had its frame been sent to this phone, it would stand before
  // that of room 7 and make the count 3.
  backend.push({ roomId: 8 }, { type: 2, tag: "8" });
  backend.push({ roomId: 7 }, { type: 2, tag: "7" });
  await vi.waitFor(() => expect(frames.at(-1)).toEqual({ type: 2, tag: "7" }));
  expect(frames).toHaveLength(2);

  const closed = once(app, "close");
  await order("backend", { down: true });
  await closed;
  await expect(connect("phone")).rejects.toThrow();
  await expect(post("/echo")).rejects.toThrow("fetch failed");
  // The server looks for controls before it checks for an outage, so this order gets through while
  // the backend is down.
  await order("backend", { down: false });
  await connect("phone");
  expect(await post("/echo", 1)).toMatchObject({ d: 1 });
});

test("a live room's audience are the phones that have entered it and not left", async () => {
  const [viewer, other] = [await connect("viewer"), await connect("other")];
  const caller = { userId: null, headers: { uuid: "viewer" } };
  backend.enterRoom(caller, 7);
  backend.push({ roomId: 7 }, { type: 2, data: "welcome" });
  backend.leaveRoom(caller, 7);
  backend.push({ roomId: 7 }, { type: 2, data: "after leaving" });
  // Sent last to both phones, this frame shows that the wait is over: "after leaving" would have
  // come before it.
  backend.push("everyone", { type: 7 });
  await vi.waitFor(() => expect(viewer.frames).toEqual([{ type: 2, data: "welcome" }, { type: 7 }]));
  expect(other.frames).toEqual([{ type: 7 }]);
});

test("frames get lost, late or doubled, and nothing comes from before a reset", async () => {
  const { frames } = await connect("phone");
  for (const fault of [{ kind: "lose", type: 3 }, { kind: "delay", delayMs: 50 }, { kind: "double" }])
    await order("frame_fault", fault);
  // Each frame uses up the first planned fault that fits it. "late" passes over the loss meant for
  // type 3 and takes the delay, "twice" takes the doubling, and "once" finds nothing left for type
  // 4. The frame of type 3 then takes the loss.
  for (const data of ["late", "twice", "once"]) backend.push("everyone", { type: 4, data });
  backend.push("everyone", { type: 3, data: "lost" });
  const dataOf = () => frames.map((frame) => (frame as { data: string }).data);
  await vi.waitFor(() => expect(dataOf()).toEqual(["twice", "twice", "once", "late"]));

  backend.after(10, () => backend.push("everyone", { type: 4, data: "planned" }));
  await vi.waitFor(() => expect(dataOf().at(-1)).toBe("planned"));
  backend.after(500, () => backend.push("everyone", { type: 4, data: "of the old world" }));
  await order("reset", {});
  // This wait begins after the old one, so a timer that outlived the reset would have put its
  // frame between "planned" and this one.
  backend.after(500, () => backend.push("everyone", { type: 4, data: "of the new world" }));
  await vi.waitFor(() => expect(dataOf().at(-1)).toBe("of the new world"));
  expect(dataOf().at(-2)).toBe("planned");
});
