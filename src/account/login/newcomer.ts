import { AppRouter } from "../../core/navigation/app_router.ts";

const pauseMs = 500;

/** Gives a newcomer the chance to enter the code of whoever invited them. */
export const askForInviteCode = () => AppRouter.push("/my/bindExpertCode");

/** The same once the login, which closes now, is out of sight. */
export const askForInviteCodeSoon = () => setTimeout(askForInviteCode, pauseMs);
