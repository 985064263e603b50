import { isOwnHost } from "../core/environment/own_hosts.ts";
import { isUrl } from "../core/navigation/web_address.ts";
import { Session } from "../core/session.ts";
import { parseHexColor } from "../ui/format/colour.ts";

/** How the app frames a web page. The page's address can ask for it to be otherwise. */
export interface WebPageLook {
  hideNavi: boolean;
  title: string;
  /** "rtl" for the name of a host: where there isn't room for all of it, its end says whose it is. */
  titleDirection: "ltr" | "rtl";
  titleColor: string;
  titleSize: number;
  naviColor: string;
  /** Which icons the phone's status bar shows; each kind of page reads it in its own way. */
  stateStyle: string;
  hideBack: boolean;
}

export const plainLook: WebPageLook = {
  hideNavi: false,
  title: "",
  titleDirection: "ltr",
  titleColor: "#222222",
  titleSize: 16,
  naviColor: "#ffffff",
  stateStyle: "0",
  hideBack: false,
};

/**
 * An address of the web, which the server may write without its scheme; empty when it is none. It is spelt as a browser
 * reads it: escaping "https://own.com\@evil.com" later on would make another host of it.
 */
export function webAddressOf(text: string): string {
  const hasScheme = /^https?:\/\//i.test(text);
  const address = hasScheme || !isUrl(text) ? text : `https://${text}`;
  return URL.canParse(address) && /^https?:\/\//i.test(address) ? new URL(address).href : "";
}

/**
 * Schemes that lead into the browser itself. None of them is opened for a page: an "intent", for one, may name an address
 * that takes the place of the whole app.
 */
const browserSchemes =
  /^(https?|wss?|about|blob|chrome|data|file|filesystem|intent|javascript|view-source):/i;

/** Whether an address belongs to another app, such as one to pay with. */
export const isAppAddress = (address: string): boolean =>
  /^[a-z][a-z\d+.-]*:/i.test(address) && !browserSchemes.test(address);

const inApp = "appLogin=true&from=app";

/** The address of a page of the operator's, which learns from it that it is open in the app, and for whom. */
export function decorateH5Url(address: string): string {
  if (!address.startsWith("http")) return address;
  const marked = address.includes("from=app") ? address : withMembers(address, inApp);
  // A host of that name stays: without it another one would open than the user was asked about.
  return fillLogin(marked.replace(/([^/])\/newh5\//g, "$1/"));
}

/** The same for a page that brings its own title bar. */
export function decorateH5UrlHideNavi(address: string): string {
  const isMarked = !address.includes("?") && address.includes("appLogin=true");
  const marked = isMarked ? address : withMembers(address, inApp);
  return fillLogin(`${marked}&hideNavi=1&stateStyle=1`.replaceAll("/newh5", ""));
}

/** Escapes what an address may not hold. What is escaped already stays as it is. */
export const encodeAddress = (address: string): string =>
  encodeURI(address).replace(/%25(?=[\da-f]{2})/gi, "%");

/** How the page at an address is framed. Somebody else's stands below the app's own bar, which says whose it is. */
export function lookOf(address: string, title: string): WebPageLook {
  const host = URL.canParse(address) ? new URL(address).hostname : "";
  if (address !== "" && !isOwnHost(address)) return { ...plainLook, title: host, titleDirection: "rtl" };
  return { ...plainLook, title, hideNavi: address.includes("hideNavi=1"), ...readLook(address) };
}

/** What the last query of an address says about the look of its page. */
export function readLook(address: string): Partial<WebPageLook> {
  const query = address.slice(address.lastIndexOf("?") + 1);
  const options = Object.fromEntries(new URLSearchParams(query));
  const { hideNavi, setTitle, titleColor, titleSize, naviColor, stateStyle, hideBack } = options;
  return {
    ...(hideNavi !== undefined && { hideNavi: hideNavi === "1" }),
    ...(setTitle && { title: setTitle }),
    ...(titleColor && { titleColor: parseHexColor(titleColor) }),
    ...(titleSize && { titleSize: Number(titleSize) || plainLook.titleSize }),
    ...(naviColor && { naviColor: parseHexColor(naviColor) }),
    ...(stateStyle && { stateStyle }),
    ...(hideBack && { hideBack: hideBack === "true" }),
  };
}

export const withMembers = (address: string, members: string): string =>
  `${address}${address.includes("?") ? "&" : "?"}${members}`;

/** Fills the places that an address leaves for the login. Other hosts get it as it is written. */
function fillLogin(address: string): string {
  if (!isOwnHost(address)) return address;
  return address
    .replaceAll("USERID", () => encodeURIComponent(Session.userId))
    .replaceAll("TOKEN", () => encodeURIComponent(Session.token));
}
