import { AppNetwork } from "../../core/net/api_client.ts";
import { isOutcomeOpen } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { steadyNow } from "../../platform/steady_clock.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { SmsPurpose, sendSmsCode } from "../login/login_api.ts";
import { UserService } from "../user_service.ts";

const waitMs = 59_000;

/** What the user enters to prove the real name. */
export interface RealNameForm {
  name: string;
  idNumber: string;
  smsCode: string;
}

const checkRealName = ({ name, idNumber, smsCode }: RealNameForm) =>
  AppNetwork.post("/user/app-auth/checkName", { data: { name, cardNo: idNumber, smsCode } });

/** Goes on when the user has left the page meanwhile. */
async function proveRealName(form: RealNameForm): Promise<boolean> {
  const users = Container.find(UserService);
  const checking = checkRealName(form);
  const isTaken = await users.followChange(checking, { realName: form.name, cardId: form.idNumber });
  const reply = await checking;
  // When only the answer was lost, the code is used up: the user's record tells.
  const isProved = isTaken || (isOutcomeOpen(reply) && !!(await users.loadUserInfo())?.cardId);
  if (isProved) showToastMessage("实名认证成功");
  else if (!reply.success) showFailure(reply);
  return isProved;
}

/** What is entered here is kept nowhere else, and ends with the page. */
export class RealNameFormController extends Controller<"realname_code" | "realname_form"> {
  inputs: RealNameForm = { name: "", idNumber: "", smsCode: "" };

  private nextCodeAt = 0;
  private readonly sends = this.single();
  private readonly submits = this.single();

  constructor(private readonly route: StackRoute) {
    super();
  }

  get formComplete(): boolean {
    return Object.values(this.inputs).every((text) => text !== "");
  }

  /** The seconds until another code may be sent. */
  get countdown(): number {
    return Math.max(0, Math.ceil((this.nextCodeAt - steadyNow()) / 1000));
  }

  enter(field: keyof RealNameForm, text: string): void {
    this.inputs = { ...this.inputs, [field]: text };
    this.notify("realname_form");
  }

  async sendRealNameCode(phone: string): Promise<void> {
    if (this.countdown > 0) return;
    if (!(await this.sends.run(() => sendSmsCode(SmsPurpose.realName, phone)))) return;
    showToastMessage("发送成功");
    this.nextCodeAt = steadyNow() + waitMs;
    this.notify("realname_code");
    const clock = this.every(1000, () => {
      if (this.countdown === 0) clock.dispose();
      this.notify("realname_code");
    });
  }

  async submitRealName(): Promise<void> {
    if (!this.formComplete) {
      showToastMessage("请完整填写信息");
      return;
    }
    const isProved = await this.submits.run(() => showLoadingWhile(proveRealName(this.inputs)));
    if (isProved) this.route.close();
  }
}
