import { isOwnHost } from "../core/environment/own_hosts.ts";
import { maskLogin, replaceToken } from "../core/log/mask_login.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { Session } from "../core/session.ts";
import { Controller } from "../kit/controller.ts";
import { pause } from "../kit/pause.ts";
import { ShareSheet } from "../media/share/share_sheet.tsx";
import type { WebPageArguments } from "../pages/web_pages.ts";
import { type PayResultType, paymentTypes } from "../pay/pay_types.ts";
import { AppState } from "../platform/app_state.ts";
import { OtherApps } from "../platform/other_apps.ts";
import { StatusBar } from "../platform/status_bar.ts";
import type { WebContent, WebPlace, WebView, WebViewHost } from "../platform/web_view.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";
import {
  encodeAddress,
  isAppAddress,
  lookOf,
  plainLook,
  type WebPageLook,
  webAddressOf,
} from "./h5_address.ts";

export type JsonMap = Record<string, unknown>;

/** The page's answers to a payment: the type of the reply, and what it says. */
const payReplies: Record<PayResultType, [type: number, members: object]> = {
  success: [8, { state: 200, msg: "支付成功" }],
  failure: [8, { state: 400, msg: "支付失败" }],
  cancel: [5, { state: 300, msg: "取消支付" }],
};

/** A page may try several ways to open one app. */
const departureMs = 1_500;

/** Any page of the web inside the app, whether it sells something or not, and what the app tells it. */
export abstract class WebPayController extends Controller implements WebViewHost {
  /** Empty when there is nothing to show. */
  address = "";
  /** It shows a sheet of plans. */
  cycleDetail = false;

  protected webView: WebView | null = null;
  protected place: WebPlace | null = null;
  private ownLook: WebPageLook = plainLook;
  private isAskingForLogin = false;
  /** One question at a time, and none after a no: a page could ask for ever. */
  private readonly departures = this.single();
  private mayLeaveApp = true;
  private isSelling = false;

  constructor(readonly args: WebPageArguments) {
    super();
  }

  get shareShown(): boolean {
    return this.cycleDetail;
  }

  /** Of the page that is shown now: a page of the operator's may have led to somebody else's. */
  get look(): WebPageLook {
    const { address } = this.place ?? {};
    return !address || this.args.htmlCode || isOwnHost(address) ? this.ownLook : lookOf(address, "");
  }

  protected changeLook(change: Partial<WebPageLook>): void {
    this.ownLook = { ...this.ownLook, ...change };
  }

  /** Whether the page may name the channel of a payment itself. */
  abstract readonly runsPayChannels: boolean;

  /** What the title bar offers: a button that does nothing isn't there. */
  abstract readonly canGoBack: boolean;
  abstract readonly canBeClosed: boolean;

  /** Closes the page, where it can be closed. */
  abstract leave(result?: unknown): void;
  /** What is added to an address before it is opened. */
  protected abstract decorate(address: string): string;
  /** Does what the phone's back button does. */
  protected abstract goBackInPage(): void;

  override onInit(): void {
    this.own(Session.changes.on(() => this.tellLogin()));
    // From an app to pay with, the user may come back without an answer.
    this.own(
      AppState.changes.on(() => {
        this.isSelling = false;
      }),
    );
    const { url, title = "", htmlCode } = this.args;
    this.address = htmlCode ? url : encodeAddress(this.decorate(webAddressOf(url)));
    this.ownLook = htmlCode ? { ...plainLook, title } : lookOf(this.address, title);
  }

  override onClose(): void {
    this.webView?.dispose();
    this.webView = null;
  }

  attachWebView(webView: WebView): void {
    this.webView = webView;
    this.reload();
  }

  reload(): void {
    this.place = null;
    this.webView?.open(this.content);
  }

  goBack({ force = false, result }: { force?: boolean; result?: unknown } = {}): void {
    const endsHere = this.place?.address.endsWith("/helpFeedBack") ?? false;
    this.cycleDetail = false;
    if (endsHere || force || this.args.htmlCode || !this.webView) this.leave(result);
    else this.goBackInPage();
  }

  /**
   * Whether a page may ask for what is the user's, and order something. What another page may do, if the app has opened
   * it, is to take what was meant for it, and to leave.
   */
  isTrusted(origin: string): boolean {
    return isOwnHost(origin);
  }

  /** Whether it may open something over the app: what it asks for late must not cover what the user does by now. */
  mayOpenPages(origin: string): boolean {
    return this.isTrusted(origin) && !this.webView?.isOutOfReach;
  }

  isOpenedPage(origin: string): boolean {
    return URL.canParse(this.address) && new URL(this.address).origin === origin;
  }

  onLoadStart(): void {
    console.log("开始加载");
  }

  onLoaded(_hasIntroducedItself: boolean): void {
    this.notify();
  }

  onLoadError(): void {
    console.log("加载失败");
  }

  onPlace(place: WebPlace): void {
    this.place = place;
    console.log(`加载地址：${maskLogin(place.address)}`);
    if (place.address.includes("pay=success")) this.leave(true);
    this.cycleDetail = place.address.includes("/cycle/detail");
    this.notify();
  }

  abstract onMessage(channel: string, text: string, origin: string): void;

  onOtherApp(address: string, origin: string): void {
    if (!isAppAddress(address) || !this.mayLeaveApp) return;
    const isStranger = !this.args.htmlCode && !this.isTrusted(origin);
    if (isStranger && this.webView?.isOutOfReach) return;
    void this.departures.run(async () => {
      this.mayLeaveApp = !isStranger || (await askToLeaveApp(origin));
      // Nobody hears whether he goes on here: what the page can't do without that app, it says itself.
      if (this.mayLeaveApp) await Promise.race([OtherApps.open(address), pause(departureMs)]);
    });
  }

  /** Calls the page's function `appSetJs`; a page that has gone elsewhere meanwhile doesn't hear it. */
  reply(origin: string, type: number, members: object = {}): void {
    this.webView?.call(JSON.stringify({ type, ...members }), origin);
  }

  /** `login` 2 asks a visitor to sign in first. */
  async sendLoginInfo(origin: string, { login }: JsonMap): Promise<void> {
    if (login === 2 && this.mayOpenPages(origin)) {
      this.isAskingForLogin = true;
      const isSignedIn = await Session.ensureLoggedIn();
      this.isAskingForLogin = false;
      if (!isSignedIn) return;
    }
    const { userId, token } = Session;
    this.reply(origin, 1, { userId, token, headers: AppNetwork.headers });
  }

  sendUploadedImage(origin: string, image: string): void {
    this.reply(origin, 4, { image });
  }

  sendPayChannels(origin: string): void {
    this.reply(origin, 7, { list: paymentTypes });
  }

  sendStatusBarTop(origin: string): void {
    this.reply(origin, 9, { top: StatusBar.height() });
  }

  sendParams(origin: string): void {
    const { parameters = {} } = this.args;
    if (Object.keys(parameters).length > 0) this.reply(origin, 10, { params: parameters });
  }

  /** Tells the page how its purchase has ended, also when that is paid later. A second tap on the page buys nothing more. */
  async sell(
    origin: string,
    purchase: (onPaidLate: () => void) => Promise<PayResultType | null>,
  ): Promise<void> {
    if (this.isSelling) return;
    this.isSelling = true;
    const address = this.place?.address;
    const onPaidLate = () => this.place?.address === address && this.sendPayResult(origin, "success");
    const result = await purchase(onPaidLate).finally(() => {
      this.isSelling = false;
    });
    if (result) this.sendPayResult(origin, result);
  }

  sendPayResult(origin: string, result: PayResultType): void {
    this.reply(origin, ...payReplies[result]);
  }

  /** A page that shares its own address would share the login in it, too. */
  shareFromPage({ title, content, url }: JsonMap): void {
    const textOf = (value: unknown) => (typeof value === "string" ? replaceToken(value, "TOKEN") : undefined);
    void ShareSheet.show({ title: textOf(title), content: textOf(content), url: textOf(url) });
  }

  private get content(): WebContent {
    const { address } = this;
    const { htmlCode, isPayment = false } = this.args;
    const isOwn = isOwnHost(address);
    return htmlCode ? { html: address } : { address, isOwn, hasDialogs: isOwn || isPayment };
  }

  /** A page that has asked for the login itself gets its answer, and no second one. */
  private tellLogin(): void {
    if (this.isAskingForLogin || !this.place) return;
    const { origin } = new URL(this.place.address);
    if (this.isTrusted(origin)) void this.sendLoginInfo(origin, {});
  }
}

/** `origin` is that of the page that wants it; a link has none. */
export async function askToLeaveApp(origin = ""): Promise<boolean> {
  const who = URL.canParse(origin) ? `${new URL(origin).hostname} ` : "该链接";
  return askUser({
    title: "提示",
    content: `${who}想要打开其他应用，是否允许？`,
    confirmText: "允许",
  });
}
