import { AppRouter } from "../../core/navigation/app_router.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Wanted } from "../../core/net/wanted.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable } from "../../kit/disposable.ts";
import { showToastMessage, showUnlessTold } from "../../kit/toast.ts";
import { openPhoneBinding } from "../../pages/account_pages.ts";
import { WeChat } from "../../platform/wechat.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { UserService } from "../user_service.ts";
import { bindWeChat, fetchAuthList, unbindWeChatRequest } from "./auth_api.ts";

const weChatTypes = [11, 16];

/** What secures the account: the phone, the real name and WeChat. The pages that show it share this controller. */
export class SecuritySettingsController extends Controller {
  /** The WeChat account that signs in here: empty without one, undefined until that is known. */
  wechatName: string | undefined;

  private hasLoaded = false;
  private readonly users = Container.find(UserService);
  private readonly authList = this.own(
    new Wanted(fetchAuthList, (records) =>
      this.setWeChatName(records.findLast(({ type }) => weChatTypes.includes(type))?.name ?? ""),
    ),
  );
  private readonly weChatSteps = this.single();

  override onInit(): void {
    this.own(disposable(this.users.subscribe("", () => this.notify())));
  }

  /** Of the user's record: a member without one has just signed in over a bad line. */
  get loadState(): LoadingState {
    if (this.users.user || !Session.isSignedIn) return LoadingState.success;
    return this.hasLoaded ? LoadingState.failure : LoadingState.loading;
  }

  /** The bound phone. Accounts without one may carry some other text in its place. */
  get phone(): string {
    const phone = this.users.user?.phone ?? "";
    return /^1.{10}$/.test(phone) ? phone : "";
  }

  get maskedPhone(): string {
    return this.phone.replace(/^(.{3}).{4}/, "$1****");
  }

  get realNameDone(): boolean {
    return (this.users.user?.cardId ?? "") !== "";
  }

  async refresh(): Promise<void> {
    this.setLoaded(false);
    await Promise.all([this.users.loadUserInfo(), Session.isSignedIn && this.authList.load()]);
    this.setLoaded(true);
  }

  async toggleWeChat(): Promise<void> {
    await this.weChatSteps.run(async () => {
      const wasKnown = this.wechatName !== undefined;
      const isStillHere = AppRouter.markPlace();
      const reply = wasKnown ? undefined : await showLoadingWhile(this.authList.load());
      if (!isStillHere()) return;
      if (reply?.success === false) showFailure(reply);
      else if (this.wechatName === "") await this.bindWeChat();
      else if (wasKnown) await this.unbindWeChat(); // else the row offered to bind an account that is there already
    });
  }

  async openPhoneBinding(): Promise<void> {
    if (!(await Session.ensureLoggedIn())) return;
    const isStillHere = AppRouter.markPlaceForPage();
    const user = this.users.user ?? (await showLoadingWhile(this.users.loadUserInfo()));
    if (!isStillHere()) return;
    if (!user) showUnlessTold("加载失败，请稍后重试");
    else if (this.phone === "") await openPhoneBinding({});
  }

  openRealName(): void {
    void AppRouter.push(
      this.realNameDone ? "/my/realNameAuthenticationDetail" : "/my/realNameAuthentication",
    );
  }

  private async bindWeChat(): Promise<void> {
    const answer = await WeChat.authorise();
    if (answer.outcome === "failed") showToastMessage("无法打开微信，请稍后重试");
    if (answer.outcome !== "accepted" || this.isClosed) return;
    if (!(await showLoadingWhile(bindWeChat(answer.code))).success) return;
    showToastMessage("绑定成功");
    await this.refresh();
  }

  private async unbindWeChat(): Promise<void> {
    if (this.phone === "") {
      showToastMessage("请绑定手机号后再解绑"); // WeChat is the only way into this account
      return;
    }
    const agrees = await askUser({
      look: "card",
      content: "确定要解除绑定？",
    });
    if (!agrees || !(await showLoadingWhile(unbindWeChatRequest())).success) return;
    showToastMessage("解绑成功");
    this.setWeChatName("");
  }

  private setLoaded(hasLoaded: boolean): void {
    this.hasLoaded = hasLoaded;
    this.notify();
  }

  private setWeChatName(name: string): void {
    this.wechatName = name;
    this.notify();
  }
}
