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
    const binding = () =>
      Container.find(UserService).followChange(bindExpertCode(this.codeInput), { expertCode: 1 });
    if (!(await this.submits.run(() => showLoadingWhile(binding())))) return;
    showToastMessage("绑定成功");
    this.route.close();
  }
}
