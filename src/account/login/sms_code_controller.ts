import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { steadyNow } from "../../platform/steady_clock.ts";
import { showLoadingSoon } from "../../ui/overlay/loading_overlay.tsx";
import { UserService } from "../user_service.ts";
import { bindPhoneBySmsCode, loginBySmsCode, SmsPurpose, sendSmsCode } from "./login_api.ts";
import { askForInviteCodeSoon } from "./newcomer.ts";

export interface SmsCodeRequest {
  phone: string;
  /** Login or binding a phone. */
  purpose: SmsPurpose;
  /** Whom the phone is bound to, when that user isn't signed in yet. */
  userId?: string;
}

export const smsCodeLength = 6;

/**
 * When the next code may be sent, by purpose and phone. This outlives the sheet: opened again, it sends no second code
 * as long as the first one is fresh.
 */
const resendTimes = new Map<string, number>();

/** The sheet on which a user enters the code that came by SMS. It answers true once the code has served its purpose. */
export class SmsCodeController extends Controller<"mobile_code" | "mobile_code_time"> {
  codeInput = "";

  /** In seconds. The first wait of a sheet is one shorter than the later ones. */
  private wait = 59;
  private isAccepted = false;
  private readonly submits = this.single();

  constructor(
    readonly request: SmsCodeRequest,
    private readonly route: StackRoute,
  ) {
    super();
  }

  override onInit(): void {
    this.every(1000, () => this.notify("mobile_code_time"));
    // From then on the sheet closes by itself.
    this.own(this.route.guardBack(() => !this.isAccepted));
  }

  override onReady(): void {
    void this.send();
  }

  get canResend(): boolean {
    return this.countdown <= 0;
  }

  /** The seconds until another code may be sent. */
  get countdown(): number {
    const end = resendTimes.get(this.key) ?? 0;
    return Math.min(this.wait, Math.ceil((end - steadyNow()) / 1000));
  }

  async send(): Promise<void> {
    if (!this.canResend || this.submits.isRunning) return;
    const { purpose, phone } = this.request;
    resendTimes.set(this.key, Number.POSITIVE_INFINITY); // the clock starts when the code is on its way
    this.codeInput = ""; // makes room for the new code
    this.notify("mobile_code", "mobile_code_time");
    if (await sendSmsCode(purpose, phone)) {
      resendTimes.set(this.key, steadyNow() + this.wait * 1000);
      this.wait = 60;
      this.notify("mobile_code_time");
    } else {
      resendTimes.delete(this.key);
      this.notify("mobile_code_time");
      // The code may have come although the answer has not.
      if (this.codeInput === "") this.route.close(false);
    }
  }

  /** Takes the field after something was typed, pasted or filled in before the caret. The last digit sends the code off. */
  async enterCode(text: string, caret = text.length): Promise<void> {
    if (this.submits.isRunning) return;
    const hasFailed = this.codeInput.length === smsCodeLength; // so what is added to it begins a new one
    const code = hasFailed ? addedTo(this.codeInput, text, caret) : text;
    this.codeInput = code.replace(/\D/g, "").slice(0, smsCodeLength);
    this.notify("mobile_code");
    if (this.codeInput.length !== smsCodeLength) return;
    await this.submits.run(async () => {
      const loading = this.own(showLoadingSoon());
      await this.submit();
      loading.dispose();
    });
  }

  private async submit(): Promise<void> {
    const { phone, purpose, userId } = this.request;
    const { token } = Session;
    const isLogin = purpose === SmsPurpose.login;
    const reply = await (isLogin
      ? loginBySmsCode(this.codeInput, phone)
      : bindPhoneBySmsCode(this.codeInput, phone, userId));
    if (!reply.success) return;
    const result = reply.data;
    // Leaving half-way changes nobody's login, except that a member's phone is bound by now.
    const hasLeft = Session.token !== token || (this.isClosed && (isLogin || token === ""));
    this.isAccepted = !hasLeft && (!isLogin || Boolean(result?.token));
    if (this.isAccepted) {
      const users = Container.find(UserService);
      await (result?.token ? users.onLoggedIn(result.token, result.userId) : users.loadUserInfo());
    }
    resendTimes.delete(this.key); // this code is used up
    if (!this.isAccepted) return;
    this.route.close(true);
    if (isLogin && result?.first) askForInviteCodeSoon();
  }

  private get key(): string {
    return `${this.request.purpose}:${this.request.phone}`;
  }
}

/** What was put into the old text, wherever that was; all of the new text when it has taken the old one's place. */
function addedTo(old: string, text: string, caret: number): string {
  const start = caret - (text.length - old.length);
  const isAdded = start < caret && text.slice(0, start) + text.slice(caret) === old;
  return isAdded ? text.slice(start, caret) : text;
}
