import { pause } from "../kit/pause.ts";
import { VendorScreens } from "./vendor_screens.ts";

/** An app that opens takes the place of this one at once, unless the browser asks first. */
const patienceMs = 1_500;

export const OtherApps = {
  /**
   * Opens the app to which an address such as "alipays://…" belongs, and tells whether the user has left for it. Nobody hears
   * whether the phone has it, nor what the browser asks him: he hasn't left when he taps something here again. That is told
   * once the tap is over, or it would reach what comes next, too. On a divided screen the other app opens beside this one,
   * which only loses the focus.
   */
  async open(address: string): Promise<boolean> {
    if (VendorScreens.areAvailable) {
      const title = address.startsWith("weixin") ? "微信支付" : "支付宝";
      return VendorScreens.show({ title, acceptText: "确认付款", payment: address });
    }
    const listening = new AbortController();
    const hear = (type: string, target: EventTarget = window) =>
      new Promise<Event>((resolve) => {
        target.addEventListener(type, resolve, { signal: listening.signal });
      });
    const leaving = [hear("visibilitychange", document), hear("blur")];
    location.assign(address);
    const { type } = await Promise.race([...leaving, pause(patienceMs).then(() => hear("click"))]);
    listening.abort();
    return type !== "click";
  },
};
