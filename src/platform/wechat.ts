import { MutableDisposable } from "../kit/disposable.ts";
import { AppState } from "./app_state.ts";
import { type VendorAnswer, VendorScreens } from "./vendor_screens.ts";

/** What the backend has agreed with WeChat about a payment. */
interface WeChatPayment {
  appId: string;
  partnerId: string;
  prepayId: string;
  packageValue: string;
  nonceStr: string;
  timeStamp: string;
  sign: string;
}

interface SharedWebPage {
  title: string;
  description: string;
  /** A small picture, for ways of sharing that show one. A browser's don't. */
  loadThumbnail: () => Promise<Blob | undefined>;
  url: string;
}

/** An answer comes to the app a moment after the user. */
const answerDelayMs = 2_000;

export type WeChatScene = "chat" | "moments";

const sceneTitles: Record<WeChatScene, string> = { chat: "发送给微信好友", moments: "分享到朋友圈" };

export const WeChat = {
  /** Without WeChat's own ways a browser has the phone's, on which WeChat stands among others. */
  isInstalled: (): boolean => VendorScreens.areAvailable || "share" in navigator,

  /** False when it could not be shared. A user who thinks better of it has not failed. */
  async shareWebPage({ title, description, url }: SharedWebPage, scene: WeChatScene): Promise<boolean> {
    if (VendorScreens.areAvailable)
      return VendorScreens.show({ title: sceneTitles[scene], acceptText: "发送" });
    return navigator.share({ title, text: description, url }).then(
      () => true,
      (error) => error instanceof Error && error.name === "AbortError",
    );
  },

  /**
   * Asks the user to sign in with WeChat. The code lets the backend see who it is. Who comes back without an answer has
   * thought better of it.
   */
  async authorise(): Promise<VendorAnswer> {
    const listening = new MutableDisposable();
    const returning = new Promise<VendorAnswer>((resolve) => {
      const giveUp = () => VendorScreens.isOpen || resolve({ outcome: "cancelled" });
      const giveUpSoon = () => setTimeout(giveUp, answerDelayMs);
      listening.hold(AppState.changes.on((state) => state === "resumed" && giveUpSoon()));
    });
    const answer = VendorScreens.ask({ title: "微信授权登录", acceptText: "同意" });
    return Promise.race([answer, returning]).finally(() => listening.dispose());
  },

  /** The answer reaches only who asked; a user who comes back by another way leaves it open. */
  pay: ({ prepayId }: WeChatPayment): Promise<VendorAnswer> =>
    VendorScreens.ask({ title: "微信支付", acceptText: "确认付款", payment: prepayId }),

  /** Shows an address in WeChat, which doesn't say what happened there. False when it could not be shown. */
  openAddress: (address: string): Promise<boolean> =>
    VendorScreens.show({ title: "微信支付", acceptText: "确认付款", payment: address }),

  /** Opens the conversation with a company's customer service. False when it could not be shown. */
  openCustomerService: (_corpId: string, _address: string): Promise<boolean> =>
    VendorScreens.show({ title: "微信客服", acceptText: "返回" }),
};
