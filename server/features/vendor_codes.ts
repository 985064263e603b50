import { createHash } from "node:crypto";
import { Refusal } from "../answers.ts";
import type { Caller } from "../backend.ts";
import type { WeChatAccount } from "../users.ts";

/**
 * The one-time codes by which WeChat and the carrier vouch for a phone's owner. The app's stand-in sheets make them
 * up: "demo-" and something new each time. Every phone has its own SIM card and its own WeChat account.
 */
export class VendorCodes {
  private readonly used = new Set<string>();

  /** The number of the SIM card. */
  simNumber(code: string, caller: Caller): string {
    this.use(code);
    const digits = Number.parseInt(phoneIdOf(caller).slice(0, 8), 16) % 100_000_000;
    return `139${String(digits).padStart(8, "0")}`;
  }

  weChatAccount(code: string, caller: Caller): WeChatAccount {
    this.use(code);
    const openId = phoneIdOf(caller);
    return { openId, name: `微信用户${openId.slice(0, 4)}` };
  }

  private use(code: string): void {
    if (!code.startsWith("demo-") || this.used.has(code)) throw new Refusal(400, "授权已失效，请重试");
    this.used.add(code);
  }
}

export function phoneIdOf({ headers }: Caller): string {
  return createHash("sha256")
    .update(headers.slhid ?? "")
    .digest("hex");
}
