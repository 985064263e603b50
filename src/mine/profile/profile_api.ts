/*
 * Sends a new avatar or name to the server, with the user id that the session holds at the moment
 * of the call.
 */
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";

export const updateAvatar = (avatar: string) =>
  AppNetwork.submit("/user/usr-do/avatarUpdate", { data: { avatar, userId: Session.userId } });

/** The server says which names it takes. */
export const updateName = (name: string) =>
  AppNetwork.submit("/user/usr-do/nameUpdate", { data: { name, userId: Session.userId } });
