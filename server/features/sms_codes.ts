import { randomInt } from "node:crypto";
import { Refusal } from "../answers.ts";

const lifetime = 5 * 60_000;

/** What a code is for, as the app numbers it. */
export const CodePurpose = { login: 1, bindPhone: 2, realName: 3 };

/** The codes that a real backend would send by SMS. This one prints them. */
export class SmsCodes {
  private readonly codes = new Map<string, { code: string; expires: number }>();

  send(purpose: number, phone: string): void {
    const code = String(randomInt(100_000, 1_000_000));
    this.codes.set(`${purpose}:${phone}`, { code, expires: Date.now() + lifetime });
    console.log(`SMS code for ${phone}: ${code}`);
  }

  /** Accepts a code once, within its time. */
  use(purpose: number, phone: string, code: string): void {
    const sent = this.codes.get(`${purpose}:${phone}`);
    if (!sent) throw new Refusal(400, "请先获取验证码");
    if (sent.expires < Date.now()) throw new Refusal(400, "验证码已过期，请重新获取");
    if (sent.code !== code) throw new Refusal(400, "验证码错误，请重新输入");
    this.codes.delete(`${purpose}:${phone}`);
  }

  unused(): Record<string, string> {
    return Object.fromEntries([...this.codes].map(([key, { code }]) => [key, code]));
  }
}
