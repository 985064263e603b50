import { Container } from "../../kit/container.ts";
import { Session } from "../session.ts";
import { AppConfigStore } from "./config_store.ts";

const suffixLength = 8;

/** What the editors call a user by. */
export const currentUserIdSuffix = (): string => Session.userId.trim().slice(-suffixLength).toUpperCase();

/** Whether the user may send in the app's log. */
export function isUserInLogWhitelist(): boolean {
  const suffix = currentUserIdSuffix();
  return suffix !== "" && Container.find(AppConfigStore).logUsers.includes(suffix);
}
