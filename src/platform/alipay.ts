import { type VendorAnswer, VendorScreens } from "./vendor_screens.ts";

export const Alipay = {
  /** `order` is the text that the backend has signed. The answer reaches only who asked. */
  pay: (order: string): Promise<VendorAnswer> =>
    VendorScreens.ask({ title: "支付宝", acceptText: "确认付款", payment: order }),
};
