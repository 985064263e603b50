import { AppRouter } from "../../core/navigation/app_router.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Session } from "../../core/session.ts";
import { pause } from "../../kit/pause.ts";

const pauseMs = 500;

/** Gives a newcomer the chance to enter the code of whoever invited them. */
export const askForInviteCode = () => AppRouter.push("/my/bindExpertCode");

/** The same once the login, which closes now, is out of sight. Whatever else there is to ask comes another time. */
export function askForInviteCodeSoon(): void {
  const blocking = PopupScheduler.block();
  Session.newcomerStep = pause(pauseMs)
    .then(askForInviteCode)
    .finally(() => blocking.dispose());
}
