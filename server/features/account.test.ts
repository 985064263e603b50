import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Backend } from "../backend.ts";
import { createBackend } from "../demo.ts";

const phone = "13912345678";
let backend: Backend;

afterEach(() => backend.close());

beforeEach(() => {
  vi.spyOn(console, "log").mockReturnValue();
  vi.useFakeTimers();
  backend = createBackend();
});

const call = (path: string, data: unknown, headers: Record<string, string> = { slhid: "my phone" }) =>
  backend.answer(path, data, headers);
const login = (smsCode: string) => call("/user/usr-do/login", { phone, smsCode });

async function sendCode(purpose: number): Promise<string> {
  await call("/resource/rse-sms-do/sendCode", { code: purpose, phone: `+86 ${phone}` });
  const codes = backend.controls.get("GET /demo/codes")!.run({}) as Record<string, string>;
  return codes[`${purpose}:${phone}`]!;
}

test("an SMS code logs in once, within five minutes, for its own purpose", async () => {
  expect(await login("123456")).toMatchObject({ c: 400, t: "请先获取验证码" });
  const code = await sendCode(1);
  expect(await login("000000")).toMatchObject({ c: 400, t: "验证码错误，请重新输入" });
  expect(await login(code)).toMatchObject({ c: 200, d: { first: true, phone } });
  expect(await login(code)).toMatchObject({ c: 400, t: "请先获取验证码" });
  expect(await login(await sendCode(2))).toMatchObject({ c: 400 });

  const late = await sendCode(1);
  vi.advanceTimersByTime(5 * 60_000 + 1);
  expect(await login(late)).toMatchObject({ c: 400, t: "验证码已过期，请重新获取" });
});

test("WeChat's newcomer gets in after binding a phone, which nobody else can do for him", async () => {
  const weChatLogin = (wxCode: string) => call("/user/app-auth/authLogin", { wxCode, loginType: 11 });
  const { d: newcomer } = await weChatLogin("demo-1");
  expect(newcomer).toMatchObject({ first: true, token: "", phone: "" });
  expect(await weChatLogin("demo-1")).toMatchObject({ c: 400 });
  expect(await weChatLogin("stolen")).toMatchObject({ c: 400 });

  const { userId } = newcomer as { userId: string };
  const binding = { phone, userId, smsCode: await sendCode(2) };
  expect(await call("/user/usr-do/bindPhone", binding, { slhid: "another phone" })).toMatchObject({ c: 403 });
  const { d } = await call("/user/usr-do/bindPhone", binding);
  const { token } = d as { token: string };
  expect(await call("/user/usr-do/userInfo", null, { authorization: token })).toMatchObject({
    d: { id: userId, phone },
  });
  expect(await weChatLogin("demo-2")).toMatchObject({ d: { userId, first: false } });
});

test("a deleted account leaves no login behind", async () => {
  const { d } = await login(await sendCode(1));
  const headers = { authorization: (d as { token: string }).token };
  expect(await call("/user/usr-do/cancel", null, headers)).toMatchObject({ c: 200 });
  expect(await call("/user/usr-do/userInfo", null, headers)).toMatchObject({ c: 401 });
  expect(await login(await sendCode(1))).toMatchObject({ d: { first: true } });
});

test("the wallet's records add up to the balance that the account shows", async () => {
  const zhou = backend.users.findBy(({ phone }) => phone === "13800000001")!;
  const headers = { authorization: backend.users.signIn(zhou) };
  const { d } = await call("/user/usr-do/gold/list", { page: 1, pageSize: 500 }, headers);
  const { rows } = d as { rows: { goldSign: number; goldChange: string; goldAfter: string }[] };
  const sum = rows.reduce((total, row) => total + Math.sign(row.goldSign) * Number(row.goldChange), 0);
  expect(sum).toBeCloseTo(Number(rows[0]!.goldAfter));
  expect(await call("/user/usr-do/userInfo", null, headers)).toMatchObject({ d: { paoGold: sum } });
  expect(await call("/user/usr-do/gold/list", { page: 1, pageSize: 2 })).toMatchObject({ c: 401 });
});
