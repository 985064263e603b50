import { AppNetwork } from "../../core/net/api_client.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { UserService } from "../user_service.ts";

export const bindExpertCode = (code: string) => AppNetwork.submit("/user/usr-do/bindExpert", { data: code });

/** Ties the account to whoever invited the user. */
export class BindExpertCodeController extends Controller {
  codeInput = "";
  private readonly submits = this.single();

  constructor(private readonly route: StackRoute) {
    super();
  }

  enterCode(text: string): void {
    this.codeInput = text;
    this.notify();
  }

  async submit(): Promise<void> {
    if (this.codeInput === "") {
      showToastMessage("请输入邀请码");
      return;
    }
    const reply = await this.submits.run(() => showLoadingWhile(bindExpertCode(this.codeInput)));
    if (!reply?.success) return;
    showToastMessage("绑定成功");
    void Container.find(UserService).applyChange({ expertCode: 1 });
    this.route.close();
  }
}
