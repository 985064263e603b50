import { AppRouter } from "../../../core/navigation/app_router.ts";
import type { LoginResult } from "../user_models.ts";

const pauseMs = 500;

/** Gives a newcomer the chance to enter the code of whoever invited them. */
export const askForInviteCode = () => AppRouter.push("/my/bindExpertCode");

/** The same for a login that closes now: the page comes once it is out of sight. */
export function askForInviteCodeAfter({ first }: LoginResult): void {
  if (first) setTimeout(askForInviteCode, pauseMs);
}
