/*
 * Runs `AppNetwork` against a stubbed `fetch` and checks what comes of each reply: the response,
 * the toasts, the real-name step and the login. A test sets `answer` before it makes a call; the
 * stub reads it when the request goes out, so it can change from call to call. Each request is
 * noted in `sent`, which is emptied before every test. The client and `Session` are single objects
 * shared by the tests, so headers, tokens and filled-in steps outlast the call that needed them.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Toasts } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { EnvConfig } from "../environment/env_config.ts";
import { int, listOf, record } from "../json/schema.ts";
import { Session } from "../session.ts";
import { AppNetwork } from "./api_client.ts";
import { isForLater, isOutcomeOpen } from "./api_response.ts";
import { asFirstRequest, repeatFirstRequest } from "./first_request.ts";
import { PayloadCipher } from "./payload_cipher.ts";

const model = listOf(record({ id: int }));
/**
 * A reply that is no JSON object gives exactly this. One whose members have the wrong types fails
 * while it is read and comes without the tip, hence the empty `tip` in some rows below.
 */
const unreadable = { code: -999, message: "请求失败", tip: "请求失败", success: false, data: null };

/** What the backend answers next; `Error` for a broken line. */
let answer: (signal: AbortSignal) => Response | Promise<Response>;
const sent: { address: string; body: unknown; headers: Headers }[] = [];
/**
 * JSON text is parsed so that it can be compared by content. A form stays the same object.
 */
const readBody = (body: unknown) => (typeof body === "string" ? JSON.parse(body) : body);

let isStillHere = true;

beforeEach(async () => {
  // The outer function runs when a call begins, the inner one is handed on with a refused token.
  // Because it reads the variable late, a change made during the call still counts.
  Session.markPlace.fill(() => () => isStillHere);
  await EnvConfig.load();
  sent.length = 0;
  vi.spyOn(console, "debug").mockImplementation(() => {});
  vi.stubGlobal("fetch", async (address: string, { body, headers, signal }: RequestInit) => {
    sent.push({ address, body: readBody(body), headers: new Headers(headers) });
    // A real `fetch` rejects when its signal is aborted. Without this a backend that never answers
    // would leave the call pending even after it was given up.
    const givenUp = new Promise<never>((_, reject) => {
      signal?.addEventListener("abort", () => reject(signal.reason));
    });
    return Promise.race([answer(signal!), givenUp]);
  });
});

// Puts back a step that does nothing, so that a test's counting step doesn't stay in the shared
// client.
afterEach(() => AppNetwork.askForRealName.fill(async () => {}));

/**
 * Builds a new `Response` for each request, since a body can be read only once and some tests call
 * several times with one answer.
 */
const reply = (json: unknown) => () => new Response(JSON.stringify(json));

const brokenBody = () =>
  new Response(
    new ReadableStream({
      start(body) {
        // The reply begins well and fails afterwards, so it is the reading of the body that
        // rejects and not `fetch`.
        body.enqueue(new TextEncoder().encode('{"c":200,"d":['));
        body.error(new TypeError("terminated"));
      },
    }),
  );

// Two rows bring the same half of a JSON text. Where the body ends normally, the text is
// unreadable and gives -999; where the stream breaks, the line is to blame and the code is -1. The
// expected objects name only the fields that matter to their row.
test.each([
  ["a list", reply({ c: 200, d: [{ id: 7 }] }), { code: 200, success: true, data: [{ id: 7 }] }],
  ["an empty list", reply({ c: 200, d: [] }), { success: true, data: [] }],
  ["nothing", reply({ c: 200 }), { success: true, data: [], message: "", tip: "" }],
  ["no code", reply({}), { code: 0, success: false }],
  ["a refusal", reply({ c: 500, m: "m", t: "x", d: "" }), { code: 500, message: "m", tip: "x", data: null }],
  ["no JSON", () => new Response("<html>"), unreadable],
  ["an array", reply([1]), unreadable],
  ["a JSON text that was cut off", () => new Response('{"c":200,"d":['), unreadable],
  ["a member of another type", reply({ c: 200, d: [{ id: "7" }] }), { ...unreadable, tip: "" }],
  ["a code of another type", reply({ c: "200" }), { ...unreadable, tip: "" }],
  ["a body that breaks off", brokenBody, { code: -1, message: "网络错误，请检查网络连接", tip: "" }],
  ["status 500", () => new Response("oops", { status: 500 }), { code: 500, tip: "", success: false }],
  ["a broken line", () => Promise.reject(new TypeError("Failed to fetch")), { code: -1, success: false }],
])("a plain call that brings %s", async (_, next, expected) => {
  answer = next;
  expect(await AppNetwork.post("/match/list", { model, encrypted: false })).toMatchObject(expected);
});

test("a backend that is silent for ten seconds is given up; one that sends slowly is not", async () => {
  vi.useFakeTimers();
  answer = () => new Promise<Response>(() => {});
  const silent = AppNetwork.post("/match/list", { encrypted: false });
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await silent).toMatchObject({ code: -1, message: "网络超时，请稍后重试", success: false });

  // Each pull takes 8 seconds: three pieces and the close make 32 in all, far beyond the ten
  // seconds of patience. The call succeeds only if the wait starts anew whenever something
  // arrives.
  const pieces = ['{"c":', "200", "}"];
  const slowBody = (signal: AbortSignal) =>
    new ReadableStream<Uint8Array>({
      // By now the stubbed `fetch` has answered, so an abort can reach the reader only through the
      // body itself.
      start: (body) => signal.addEventListener("abort", () => body.error(signal.reason)),
      async pull(body) {
        await new Promise((resolve) => setTimeout(resolve, 8_000));
        const piece = pieces.shift();
        if (piece) body.enqueue(new TextEncoder().encode(piece));
        else body.close();
      },
    });
  answer = (signal) => new Response(slowBody(signal));
  const slow = AppNetwork.post("/match/list", { encrypted: false });
  await vi.advanceTimersByTimeAsync(40_000);
  expect(await slow).toMatchObject({ success: true });
  // A patience timer that outlived its call would be counted here.
  expect(vi.getTimerCount()).toBe(0);
});

test("a call goes plainly to its own path, or encrypted through the gateway", async () => {
  await AppNetwork.applyIdentityHeaders("secret");
  // `setHeader` replaces whatever lies outside the printable ASCII characters, so the two Chinese
  // ones arrive as "??".
  AppNetwork.setHeader("ua", "Android 10; 红米");
  answer = reply({ c: 200 });
  await AppNetwork.post("/match/list", { data: { id: 1 }, encrypted: false });
  expect(sent[0]).toMatchObject({
    address: `${EnvConfig.baseUrl}/match/list`,
    body: { d: { id: 1 }, m: "" },
  });
  // `Headers` lists its names in lower case. "appid" and "appId" are therefore one header, and its
  // value must appear once, not joined with itself.
  const headers = Object.fromEntries(sent[0]!.headers);
  expect(headers).toMatchObject({
    appid: "pao-an",
    authorization: "secret",
    "content-type": "application/json",
    ua: "Android 10; ??",
  });

  // This seal can be read, which shows what was encrypted: a call without `data` seals `null`.
  vi.spyOn(PayloadCipher, "encryptPayload").mockImplementation(
    async (data) => `sealed ${JSON.stringify(data)}`,
  );
  // The gateway's reply is whatever the cipher makes of it, so the data comes from here and not
  // from `answer`.
  vi.spyOn(PayloadCipher, "decryptToMap").mockResolvedValueOnce({ c: 200, d: [{ id: 1 }] });
  expect(await AppNetwork.post("/match/list", { model })).toMatchObject({ data: [{ id: 1 }] });
  expect(sent[1]).toMatchObject({
    address: `${EnvConfig.baseUrl}/h5/pao/inter`,
    body: { uri: "/match/list", m: "sealed null" },
  });
  const forgetKeys = vi.spyOn(PayloadCipher, "forgetKeys");
  vi.spyOn(PayloadCipher, "decryptToMap").mockResolvedValueOnce(null);
  expect(await AppNetwork.post("/match/list")).toEqual(unreadable);
  expect([forgetKeys.mock.calls.length, sent.length]).toEqual([1, 3]); // the next call gets new keys
  // Both of the following failures pass through `cipher.passOn`, but only the one with a status is
  // expected to cost the keys.
  answer = () => new Response("", { status: 500 });
  await AppNetwork.post("/match/list");
  expect(forgetKeys).toHaveBeenCalledTimes(2);
  answer = () => Promise.reject(new TypeError("Failed to fetch"));
  await AppNetwork.post("/match/list");
  expect(forgetKeys).toHaveBeenCalledTimes(2); // on a bad line it needs nothing more than before
});

test("what a start asks for first, the next one has asked before the app is there", async () => {
  await AppNetwork.applyIdentityHeaders("secret");
  const ask = () => asFirstRequest(() => AppNetwork.post("/match/list", { model, encrypted: false }));
  const matches = (id: number) => reply({ c: 200, d: [{ id }] });
  answer = matches(1);
  await ask();
  answer = matches(2);
  // The repeat sends the remembered request ahead, and the next `ask` takes its answer. That makes
  // two requests in all, where a third would mean that the early answer was not used.
  repeatFirstRequest();
  expect(await ask()).toMatchObject({ data: [{ id: 2 }] });
  expect(sent.map(({ address, body }) => ({ address, body }))).toEqual(
    Array(2).fill({ address: `${EnvConfig.baseUrl}/match/list`, body: { d: null, m: "" } }),
  );
  // An early request is matched by the default headers alone, so it carries no token.
  expect(sent.map(({ headers }) => headers.get("authorization"))).toEqual(["secret", null]);

  // `callPlainly` takes an early answer only if it is a success. After a 401 or a broken line
  // `ask` sends a request of its own, which brings id 3.
  for (const failure of [reply({ c: 401 }), () => Promise.reject(new TypeError("Failed to fetch"))]) {
    answer = failure;
    repeatFirstRequest();
    answer = matches(3);
    expect(await ask()).toMatchObject({ data: [{ id: 3 }] });
  }
});

test("files go to the backend as a form, and a failure is told", async () => {
  const show = vi.spyOn(Toasts, "show").mockReturnValue();
  const form = new FormData();
  answer = reply({ c: 200, d: [{ url: "/a.png" }] });
  expect(await AppNetwork.uploadImages(form)).toMatchObject({ success: true, data: [{ url: "/a.png" }] });
  expect(sent[0]).toMatchObject({ address: `${EnvConfig.baseUrl}/resource/rse-img-do/uploads`, body: form });
  expect(sent[0]!.headers.has("content-type")).toBe(false); // the browser names the form's boundary there
  answer = reply([]);
  expect(await AppNetwork.uploadImages(form)).toEqual(unreadable);
  expect(show).toHaveBeenCalledExactlyOnceWith("请求失败", undefined);
  // A broken line has no tip, so the toast falls back on the message.
  answer = () => Promise.reject(new TypeError("Failed to fetch"));
  await AppNetwork.uploadImages(form);
  expect(show).toHaveBeenLastCalledWith("网络错误，请检查网络连接", undefined);
});

test("the user reads the server's tip, or is led to the real-name check", async () => {
  const show = vi.spyOn(Toasts, "show");
  const realNameStep = vi.fn(async () => {});
  AppNetwork.askForRealName.fill(realNameStep);
  const refuse = async (json: object, showToast = true) => {
    answer = reply(json);
    await AppNetwork.post("/plan/buy", { encrypted: false, showToast });
    const outcome = { toasts: show.mock.calls.length, steps: realNameStep.mock.calls.length };
    // Cleared after each call, so that the counts belong to one refusal only.
    show.mockClear();
    realNameStep.mockClear();
    return outcome;
  };
  expect(await refuse({ c: 500, t: "余额不足" })).toEqual({ toasts: 1, steps: 0 });
  expect(await refuse({ c: 500, t: "余额不足" }, false)).toEqual({ toasts: 0, steps: 0 });
  // In `post` a tip that is shown takes the place of the real-name step. The step runs only when
  // the tip is missing or toasts are turned off.
  expect(await refuse({ c: 1003, t: "请先实名" })).toEqual({ toasts: 1, steps: 0 });
  expect(await refuse({ c: 1003, t: "请先实名" }, false)).toEqual({ toasts: 0, steps: 1 });
  expect(await refuse({ c: 1003 })).toEqual({ toasts: 0, steps: 1 });
  expect(await refuse({ c: 200, t: "好" })).toEqual({ toasts: 0, steps: 0 });
});

test.each([
  ["a refusal with a tip", reply({ c: 500, t: "余额不足" }), "余额不足"],
  ["a refusal without one", reply({ c: 500 }), "请求失败"],
  ["a reply that can't be read", () => new Response("<html>"), "请求失败"],
  ["a broken line", () => Promise.reject(new TypeError("Failed to fetch")), "网络错误，请检查网络连接"],
])("%s is told once to the user who waits for it", async (_, next, text) => {
  const show = vi.spyOn(Toasts, "show").mockReturnValue();
  answer = next;
  await AppNetwork.submit("/plan/buy", { encrypted: false });
  // Compares all toasts, because `post` and `submit` can each show one and the user must not read
  // the same failure twice.
  expect(show.mock.calls.map(([shown]) => shown)).toEqual([text]);
  await Unasked.run(() => AppNetwork.submit("/plan/buy", { encrypted: false }));
  expect(show, "nobody waits for it").toHaveBeenCalledOnce();
});

test("an encrypted call that needs the real name says so, since nothing leads there", async () => {
  const show = vi.spyOn(Toasts, "show").mockReturnValue();
  vi.spyOn(PayloadCipher, "encryptPayload").mockResolvedValue("");
  // `post` starts the real-name step for plain calls only. `submit` therefore has to show the
  // message of an encrypted one.
  vi.spyOn(PayloadCipher, "decryptToMap").mockResolvedValueOnce({ c: 1003, m: "请先实名认证" });
  answer = reply({});
  await AppNetwork.submit("/plan/buy");
  expect(show).toHaveBeenCalledExactlyOnceWith("请先实名认证", undefined);
});

const html = "<!doctype html><h1>Free Wi-Fi</h1>";
const maintenance = "系统维护中";

// A reply with the backend's own `c` leaves no doubt about the outcome. Without it the outcome is
// open, with two exceptions: 429, and a 401 whose body is no web page, which counts as an expired
// login. Among the replies with `c`, only 429 and 503 are worth another try.
test.each([
  // status, body, whether an order may have been carried out, whether a load is tried again, whether the login has expired
  [200, html, true, true, false],
  [401, html, true, true, false],
  [403, html, true, true, false],
  [403, "", true, true, false],
  [200, { error: "unavailable" }, true, true, false],
  [401, { error: "unauthorized" }, false, false, true],
  [401, "Unauthorized", false, false, true],
  [401, "", false, false, true],
  [403, { error: "forbidden" }, true, true, false],
  [429, html, false, true, false],
  [429, { c: 429, t: "请求过于频繁" }, false, true, false],
  [200, { c: 429, t: "请求过于频繁" }, false, true, false],
  [503, html, true, true, false],
  [200, { c: 503, t: maintenance }, false, true, false],
  [200, { c: 500, t: "余额不足" }, false, false, false],
  [403, { c: 403 }, false, false, false],
  [401, { c: 401 }, false, false, true],
  [200, { c: 401 }, false, false, true],
])("status %i with %j", async (status, body, isOpen, isTriedAgain, hasExpired) => {
  // A refusal is noted against the token that the call began with. A token for each row keeps an
  // expired login from showing in the next.
  Session.token = `token ${status} ${JSON.stringify(body)}`;
  answer = () => new Response(typeof body === "string" ? body : JSON.stringify(body), { status });
  const response = await AppNetwork.post("/plan/list", { encrypted: false, showToast: false });
  expect([isOutcomeOpen(response), isForLater(response), Session.hasExpired]).toEqual([
    isOpen,
    isTriedAgain,
    hasExpired,
  ]);
});

test("a refused token signs nobody out, but what the user asks for leads to the login", async () => {
  const login = vi.fn(async () => false);
  Session.askForLogin.fill(login);
  Session.token = "old";
  // The 401 concerns "old", which the session no longer holds by then, so "new" remains valid and
  // no login is asked for.
  answer = () => {
    Session.token = "new"; // the user was quicker
    return reply({ c: 401 })();
  };
  await AppNetwork.post("/my/plans", { encrypted: false });
  expect([Session.hasExpired, await Session.ensureLoggedIn()]).toEqual([false, true]);
  // This call begins with "new" and is refused, so the login has expired while the user still
  // counts as signed in. `post` alone asks for nothing; `ensureLoggedIn` does.
  await AppNetwork.post("/my/plans", { encrypted: false });
  expect([Session.isSignedIn, Session.hasExpired, await Session.ensureLoggedIn()]).toEqual([
    true,
    true,
    false,
  ]);
  expect(login).toHaveBeenCalledOnce();
  await AppNetwork.submit("/my/name", { encrypted: false });
  expect(login).toHaveBeenCalledTimes(2);
  await AppNetwork.uploadImages(new FormData(), { showToast: false }); // nobody has asked for it
  expect(login).toHaveBeenCalledTimes(2);
  await AppNetwork.uploadImages(new FormData());
  expect(login).toHaveBeenCalledTimes(3);
  // The user leaves while the call is under way, so even `submit` must not bring up the login.
  answer = () => {
    isStillHere = false;
    return reply({ c: 401 })();
  };
  await AppNetwork.submit("/my/name", { encrypted: false });
  expect(login, "the user has gone on").toHaveBeenCalledTimes(3);
  Session.token = "";
});
