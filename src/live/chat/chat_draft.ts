import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage } from "../../kit/toast.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { sendChatMessage } from "./chat_sending.ts";

/** What the user is writing in a room. */
export class ChatDraft extends Controller {
  text = "";
  /** Also for what a lucky bag has him write. */
  readonly sent = new Emitter<void>();

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(Session.whenUserLeaves(() => this.write("")));
  }

  write(text: string): void {
    this.text = text;
    this.notify();
  }

  /** Gives false when there is nothing to send. What the server doesn't take comes back, before what was written since. */
  send(trigger: "input_submit" | "input_suffix"): boolean {
    const { text, live } = this;
    const isKeyboard = trigger === "input_submit";
    live.logAction(isKeyboard ? "键盘提交发送" : "点击发送按钮", { from: trigger, length: text.length });
    if (text.trim() === "") {
      showToastMessage("不能发送空消息");
      live.logAction("发送消息被拦截", { reason: "empty_text", from: trigger });
      return false;
    }
    this.write("");
    void sendChatMessage(live, text).then((isTaken) => isTaken || this.write(text + this.text));
    return true;
  }
}
