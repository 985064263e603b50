import { Settings } from "../../core/environment/settings.ts";
import { Controller } from "../../kit/controller.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { newCaptcha, validateCaptcha } from "./captcha_api.ts";

export class CaptchaController extends Controller {
  codeInput = "";
  captcha = newCaptcha();
  showError = false;
  private readonly confirmations = this.single();

  constructor(
    private readonly phone: string,
    private readonly route: StackRoute,
  ) {
    super();
  }

  enterCode(text: string): void {
    this.codeInput = text;
    this.notify();
  }

  loadImage(): void {
    this.captcha = newCaptcha();
    this.notify();
  }

  async confirm(): Promise<void> {
    if (this.codeInput === "") return this.refuse();
    if (this.phone === Settings.captchaFreePhone) return this.route.close(true);
    const reply = await this.confirmations.run(() =>
      showLoadingWhile(validateCaptcha(this.codeInput, this.captcha.key)),
    );
    if (!reply) return;
    if (reply.success) return this.route.close(true);
    showToastMessage(reply.tip || reply.message, "top"); // clear of the picture
    // Unless the backend has judged the code, the same picture is good for another try.
    if (reply.code <= 0 || reply.isForeign) return;
    this.loadImage();
    this.refuse();
  }

  private refuse(): void {
    this.showError = true;
    this.notify();
  }
}
