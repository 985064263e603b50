import { type VendorAnswer, type VendorScreen, VendorScreens } from "./vendor_screens.ts";

/** The carrier vouches for the number of the phone's SIM card. */
export const OneKeyLogin = {
  isAvailable: async (): Promise<boolean> => VendorScreens.areAvailable,

  authorise: (agreements: VendorScreen["agreements"]): Promise<VendorAnswer> =>
    VendorScreens.ask({ title: "本机号码登录", acceptText: "一键登录", agreements }),
};
