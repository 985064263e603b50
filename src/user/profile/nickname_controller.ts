/*
 * Holds the text of a nickname field and sends it to the server under the signed-in user's id. A
 * successful answer updates the local user, closes the route and shows a message; an unsuccessful
 * one leaves the page open with the text as typed.
 */
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { UserService } from "../account/user_service.ts";
import { updateName } from "./profile_api.ts";

export class NicknameController extends Controller {
  nickname = "";
  private readonly users = Container.find(UserService);
  private readonly submits = this.single();

  constructor(private readonly route: StackRoute) {
    super();
  }

  enterNickname(text: string): void {
    this.nickname = text;
    this.notify();
  }

  async submitNickname(): Promise<void> {
    // The name is taken once here, so typing on while the request runs changes neither the request
    // nor the local update.
    const { nickname: name, users } = this;
    if (name === "") return showToastMessage("请输入昵称");
    const userId = users.user?.id;
    if (!userId) return;
    await this.submits.run(async () => {
      if (!(await showLoadingWhile(updateName(name, userId))).success) return;
      void users.applyChange({ name });
      this.route.close();
      showToastMessage("修改成功");
    });
  }
}
