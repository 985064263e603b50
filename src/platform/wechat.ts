import { type VendorAnswer, VendorScreens } from "./vendor_screens.ts";

export const WeChat = {
  /** Asks the user to sign in with WeChat. The code lets the backend see who it is. */
  authorise: (): Promise<VendorAnswer> => VendorScreens.ask({ title: "微信授权登录", acceptText: "同意" }),
};
