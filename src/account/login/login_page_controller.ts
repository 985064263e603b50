import type { AnsweringRoute } from "../../core/navigation/page_opener.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { openPhoneBinding } from "../../pages/account_pages.ts";
import { OneKeyLogin } from "../../platform/one_key_login.ts";
import type { VendorAnswer } from "../../platform/vendor_screens.ts";
import { WeChat } from "../../platform/wechat.ts";
import { showLoadingSoon } from "../../ui/overlay/loading_overlay.tsx";
import { loginAgreements } from "../agreement_urls.ts";
import type { LoginResult } from "../user_models.ts";
import { UserService } from "../user_service.ts";
import { showAgreementSheet } from "./agreement_sheet.tsx";
import { confirmPhone } from "./confirm_phone.ts";
import { loginByOneKeyToken, loginByWeChatCode, SmsPurpose } from "./login_api.ts";
import { askForInviteCode, askForInviteCodeSoon } from "./newcomer.ts";

export type LoginType =
  /** With a phone number and an SMS code. */
  | "mobile"
  | "weChat"
  /** With one tap: the carrier vouches for the number. */
  | "verify";

const mostOneKeyTries = 3;
const oneKeyPauseMs = 300;

/** The login page. It answers true when somebody has signed in. */
export class LoginPageController extends Controller {
  viewType: "none" | "mobile" = "none";
  phoneInput = "";
  agreed = false;
  oneKeyAvailable = false;

  private readonly logins = this.single();
  private readonly ways: Record<LoginType, () => Promise<void>> = {
    mobile: () => this.loginByPhone(),
    weChat: () => this.loginByWeChat(),
    verify: () => this.loginByOneKey(),
  };

  constructor(private readonly route: AnsweringRoute<boolean>) {
    super();
  }

  override async onReady(): Promise<void> {
    this.oneKeyAvailable = await OneKeyLogin.isAvailable();
    this.notify();
  }

  showPhoneForm(): void {
    this.viewType = "mobile";
    this.agreed = false;
    this.notify();
  }

  enterPhone(text: string): void {
    this.phoneInput = text;
    this.notify();
  }

  setAgreed(agreed: boolean): void {
    this.agreed = agreed;
    this.notify();
  }

  async login(type: LoginType): Promise<void> {
    await this.logins.run(async () => {
      // The carrier's page asks by itself.
      if (!this.agreed && type !== "verify") this.setAgreed(await showAgreementSheet());
      if (this.agreed || type === "verify") await this.ways[type]();
    });
  }

  private async loginByPhone(): Promise<void> {
    if (await confirmPhone({ phone: this.phoneInput, purpose: SmsPurpose.login })) this.route.close(true);
  }

  private async loginByWeChat(): Promise<void> {
    const answer = await WeChat.authorise();
    if (answer.outcome !== "accepted") {
      showToastMessage(answer.outcome === "failed" ? "该设备不支持微信登陆" : "登录失败");
      return;
    }
    const result = await this.resultOf(loginByWeChatCode(answer.code));
    if (!result) return;
    if (result.phone.startsWith("1")) await this.signIn(result);
    else if (!(await openPhoneBinding({ userId: result.userId }))) return;
    if (result.first) await askForInviteCode();
    this.route.close(true);
  }

  private async loginByOneKey(): Promise<void> {
    const answer = await this.askCarrier();
    if (answer.outcome === "failed") this.showPhoneForm();
    if (answer.outcome !== "accepted") return;
    const result = await this.resultOf(loginByOneKeyToken(answer.code));
    if (!result) return;
    await this.signIn(result);
    this.route.close(true);
    if (result.first) askForInviteCodeSoon();
  }

  /** None when the login failed or the user has left meanwhile. */
  private async resultOf(login: Promise<ApiResponse<LoginResult>>): Promise<LoginResult | null> {
    const { success, data } = await this.showBusy(login);
    return success && !this.isClosed ? data : null;
  }

  private signIn({ token, userId }: LoginResult): Promise<void> {
    return this.showBusy(Container.find(UserService).onLoggedIn(token, userId));
  }

  private showBusy<T>(work: Promise<T>): Promise<T> {
    const loading = this.own(showLoadingSoon());
    return work.finally(() => loading.dispose());
  }

  private async askCarrier(): Promise<VendorAnswer> {
    for (let tries = 1; ; tries++) {
      const answer = await OneKeyLogin.authorise(loginAgreements);
      if (answer.outcome !== "failed" || tries === mostOneKeyTries) return answer;
      await new Promise<void>((resolve) => this.after(oneKeyPauseMs, resolve));
    }
  }
}
