import { AppNetwork } from "../../core/net/api_client.ts";

export const updateAvatar = (avatar: string, userId: string) =>
  AppNetwork.submit("/user/usr-do/avatarUpdate", { data: { avatar, userId } });

/** The server says which names it takes. */
export const updateName = (name: string, userId: string) =>
  AppNetwork.submit("/user/usr-do/nameUpdate", { data: { name, userId } });
