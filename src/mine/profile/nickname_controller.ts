/*
 * Holds the text typed as a new nickname and sends it to the server, closing the page once the
 * change has gone through.
 */
import { UserService } from "../../account/user_service.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { updateName } from "./profile_api.ts";

export class NicknameController extends Controller {
  nickname = "";
  private readonly submits = this.single();

  constructor(private readonly route: StackRoute) {
    super();
  }

  enterNickname(text: string): void {
    this.nickname = text;
    this.notify();
  }

  async submitNickname(): Promise<void> {
    const { nickname: name } = this;
    // Stops the empty string alone; whether any other text will do is left to the server.
    if (name === "") return showToastMessage("请输入昵称");
    await this.submits.run(async () => {
      const saving = Container.find(UserService).followChange(updateName(name), { name });
      // A falsy result leaves the page open with the text still held, so the user can correct it
      // and submit again.
      if (!(await showLoadingWhile(saving))) return;
      this.route.close();
      showToastMessage("修改成功");
    });
  }
}
