import { AppRouter } from "../core/navigation/app_router.ts";
import { PageTrailService } from "../core/navigation/page_trail.ts";
import { PageType } from "../core/navigation/page_type.ts";
import { MutableDisposable } from "../kit/disposable.ts";
import type { StackRoute } from "../kit/page_stack.ts";
import type { WebPageArguments } from "../pages/web_pages.ts";
import { openPayScheme } from "../pay/pay_channels.ts";
import { BackButton } from "../platform/back_button.ts";
import type { WebPlace } from "../platform/web_view.ts";
import { LoadingState } from "../ui/page_states/loading_state.ts";
import { CustomModelPayHandler } from "./bridge_dispatch.ts";
import { decorateH5Url, isAppAddress, type WebPageLook } from "./h5_address.ts";
import { askToLeaveApp, WebPayController } from "./web_pay_controller.ts";

/** A page that doesn't say when it is ready has this long to draw itself. */
const drawingMs = 2_000;
const jumpPauseMs = 1_000;

/** Shows a page of the web, or a piece of HTML such as a payment form. */
export class CustomModelPageController extends WebPayController {
  readonly runsPayChannels = true;
  readonly canGoBack = true;
  readonly canBeClosed = true;
  loadState = LoadingState.loading;
  /** The page may be one that a browser doesn't show inside an app; there is no telling. */
  isUncertain = false;

  private pageReady = false;
  private readonly readyTimer = this.own(new MutableDisposable());
  private sourceId = "";
  private sourceName = "";

  constructor(
    args: WebPageArguments,
    private readonly route: StackRoute,
  ) {
    super(args);
  }

  /** Whether the app covers the page. */
  get isCovered(): boolean {
    const isWaiting = this.loadState === LoadingState.loading || !this.pageReady;
    return this.args.showAppLoading !== false && isWaiting;
  }

  /** An address of another app has no page of its own. Anybody may have written it, unless it comes from a pay channel. */
  override async onReady(): Promise<void> {
    const { url, isPayment } = this.args;
    if (this.address !== "" || !isAppAddress(url)) return;
    if (!isPayment && !(await askToLeaveApp())) return this.leave();
    this.route.answerWhenLeft(false); // he goes back, and hasn't been there
    if (await openPayScheme(url)) this.route.answerWhenLeft(undefined);
    this.leave();
  }

  override onClose(): void {
    super.onClose();
    if (this.sourceName !== "") PageTrailService.leave(PageType.custom, this.sourceId);
  }

  leave(result?: unknown): void {
    this.route.close(result);
  }

  override onLoadStart(): void {
    super.onLoadStart();
    this.setLoadState(LoadingState.loading);
  }

  override onLoaded(hasIntroducedItself: boolean): void {
    this.isUncertain = !hasIntroducedItself;
    this.setLoadState(LoadingState.success);
  }

  override onLoadError(): void {
    super.onLoadError();
    this.setLoadState(LoadingState.failure);
  }

  override onPlace(place: WebPlace): void {
    if (this.look.title === "") this.changeLook({ title: place.title });
    super.onPlace(place);
  }

  onMessage(channel: string, text: string, origin: string): void {
    if (channel === "jsSetApp") CustomModelPayHandler.handle(this, text, origin);
    else if (this.mayOpenPages(origin)) void this.jump(text, origin);
  }

  setReady(): void {
    this.readyTimer.clear();
    this.pageReady = true;
    this.notify();
  }

  setStatusBarStyle(style: string): void {
    this.changeLook({ stateStyle: style });
    this.notify();
  }

  setSource(id: string, name: string): void {
    this.sourceId = id;
    this.sourceName = name;
    if (name !== "") PageTrailService.recordPage(PageType.custom, id, name);
  }

  sendWebParams(origin: string): void {
    this.reply(origin, 99, { params: this.args.webParams ?? {} });
  }

  /** A page that nobody can leave is for the tab alone. */
  override get look(): WebPageLook {
    return { ...super.look, hideBack: false };
  }

  protected decorate(address: string): string {
    return decorateH5Url(address);
  }

  protected goBackInPage(): void {
    BackButton.press();
  }

  private setLoadState(state: LoadingState): void {
    this.loadState = state;
    if (state === LoadingState.loading) this.pageReady = false;
    this.readyTimer.clear();
    if (state === LoadingState.success && !this.pageReady)
      this.readyTimer.hold(this.after(drawingMs, () => this.setReady()));
    this.notify();
  }

  private async jump(text: string, origin: string): Promise<void> {
    await AppRouter.pushJson(text);
    this.after(jumpPauseMs, () => this.reply(origin, 13));
  }
}
