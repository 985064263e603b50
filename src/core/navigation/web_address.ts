import { isOwnHost } from "../environment/own_hosts.ts";
import { Session } from "../session.ts";

const urlPattern =
  /^((((H|h)(T|t)|(F|f))(T|t)(P|p)((S|s)?)):\/\/)?(www.|[a-zA-Z0-9].)[a-zA-Z0-9\-.]+\.[a-zA-Z]{2,6}(:[0-9]{1,5})*(\/($|[a-zA-Z0-9.,;?'\\+&%$#=~_-]+))*$/;

/** Whether the server means a web address: also one without a scheme. */
export const isUrl = (text: string): boolean => urlPattern.test(text);

/** Fills the places that an address leaves for the login. Other hosts get it as it is written. */
export function fillLogin(address: string): string {
  if (!Session.isSignedIn || Session.userId === "" || !isOwnHost(address)) return address;
  return address
    .replaceAll("token=TOKEN", () => `token=${encodeURIComponent(Session.token)}`)
    .replaceAll("userId=USERID", () => `userId=${encodeURIComponent(Session.userId)}`);
}
