import { type VendorAnswer, VendorScreens } from "./vendor_screens.ts";

/** What the backend has agreed with WeChat about a payment. */
export interface WeChatPayment {
  appId: string;
  partnerId: string;
  prepayId: string;
  packageValue: string;
  nonceStr: string;
  timeStamp: string;
  sign: string;
}

export const WeChat = {
  /** Asks the user to sign in with WeChat. The code lets the backend see who it is. */
  authorise: (): Promise<VendorAnswer> => VendorScreens.ask({ title: "微信授权登录", acceptText: "同意" }),

  /** The answer reaches only who asked; a user who comes back by another way leaves it open. */
  pay: ({ prepayId }: WeChatPayment): Promise<VendorAnswer> =>
    VendorScreens.ask({ title: "微信支付", acceptText: "确认付款", payment: prepayId }),

  /** Shows an address in WeChat, which doesn't say what happened there. */
  async openAddress(address: string): Promise<void> {
    await VendorScreens.ask({ title: "微信支付", acceptText: "确认付款", payment: address });
  },
};
