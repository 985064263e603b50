import { pause } from "../kit/pause.ts";
import { VendorScreens } from "./vendor_screens.ts";

/** An app that opens takes the place of this one at once. */
const patienceMs = 1_500;

export const OtherApps = {
  /** Opens the app to which an address such as "alipays://…" belongs. False when the phone has none. */
  async open(address: string): Promise<boolean> {
    if (VendorScreens.areAvailable) {
      const title = address.startsWith("weixin") ? "微信支付" : "支付宝";
      return VendorScreens.show({ title, acceptText: "确认付款", payment: address });
    }
    location.assign(address);
    await pause(patienceMs);
    return document.hidden;
  },
};
