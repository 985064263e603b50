import { BackButton } from "../platform/back_button.ts";
import { WebPayRequestHandler } from "./bridge_dispatch.ts";
import { WebPayController } from "./web_pay_controller.ts";

/** The page of the web in the middle of the main tabs. It has no end: what closes another page does nothing here. */
export class WebPageController extends WebPayController {
  readonly runsPayChannels = false;
  readonly canBeClosed = false;
  hasFailed = false;

  get canGoBack(): boolean {
    return this.place?.canGoBack ?? false;
  }

  leave(): void {}

  override onLoadStart(): void {
    super.onLoadStart();
    this.hasFailed = false;
    this.notify();
  }

  override onLoadError(): void {
    super.onLoadError();
    this.hasFailed = true;
    this.notify();
  }

  onMessage(channel: string, text: string, origin: string): void {
    if (channel === "jsSetApp") WebPayRequestHandler.handle(this, text, origin);
    else if (this.mayOpenPages(origin)) void WebPayRequestHandler.jump(text);
  }

  protected decorate(address: string): string {
    return address;
  }

  protected goBackInPage(): void {
    if (this.canGoBack) BackButton.press();
  }
}
