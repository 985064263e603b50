import type { AnsweringRoute } from "../../core/navigation/page_opener.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { UserService } from "../user_service.ts";
import { confirmPhone } from "./confirm_phone.ts";
import { SmsPurpose } from "./login_api.ts";

/** Binds a phone to an account that has none. The page answers true when that is done. */
export class MobileBindController extends Controller {
  phoneInput = "";
  private readonly bindings = this.single();

  constructor(
    /** None for the user who is signed in. */
    private readonly userId: string | undefined,
    private readonly route: AnsweringRoute<boolean>,
  ) {
    super();
  }

  enterPhone(text: string): void {
    this.phoneInput = text;
    this.notify();
  }

  async next(): Promise<void> {
    const request = { phone: this.phoneInput, purpose: SmsPurpose.bindPhone, userId: this.userId };
    if (await this.bindings.run(() => confirmPhone(request))) this.route.close(true);
  }

  /** Nobody stays signed in without a phone. */
  leave(): void {
    void Container.find(UserService).logout();
    this.route.close(false);
  }
}
