import { Session } from "../session.ts";

/** What others see when somebody signs in, or out with "": the next user, who is never the last one. */
export function enterAs(userId: string): void {
  void Session.forgetUser();
  Object.assign(Session, { userId, token: userId });
  Session.changes.emit();
}
