/*
 * Follows an address from the text it is written as to the one that is opened, and to the frame it
 * asks for. The first table chains the functions in the order the page's controller does, with a
 * decoration that marks the address and fills in the login. The host list and the session are
 * shared state that the code reads by itself, so they are set anew before each test.
 */
import { beforeEach, expect, test } from "vitest";
import { allowDomains } from "../core/environment/own_hosts.ts";
import { Session } from "../core/session.ts";
import {
  decorateH5Url,
  decorateH5UrlHideNavi,
  encodeAddress,
  isAppAddress,
  lookOf,
  readLook,
  webAddressOf,
} from "./h5_address.ts";

beforeEach(() => {
  allowDomains(["own.com"]);
  // Unescaped, "+" and "&" would change the query, and "$&" would insert the matched word if the
  // token were handed to replaceAll as a plain string.
  Session.token = "a+$&b";
  Session.userId = "9";
});

test.each([
  ["https://a.com/x", "https://a.com/x?appLogin=true&from=app"],
  ["https://a.com/x?y=1", "https://a.com/x?y=1&appLogin=true&from=app"],
  ["https://a.com/#/x?from=app", "https://a.com/#/x?from=app"],
  ["https://a.com/newh5/#/x", "https://a.com/#/x?appLogin=true&from=app"],
  [
    "https://own.com/newh5/#/x?uid=USERID&t=TOKEN&from=app",
    "https://own.com/#/x?uid=9&t=a%2B%24%26b&from=app",
  ],
  ["http://newh5/evil.com/?from=app", "http://newh5/evil.com/?from=app"],
  ["https://evil.com/?t=TOKEN&u=USERID&from=app", "https://evil.com/?t=TOKEN&u=USERID&from=app"],
  ["https://own.com@evil.com/?t=TOKEN&from=app", "https://own.com@evil.com/?t=TOKEN&from=app"],
  ["https://own.com\\@evil.com/?u=USERID&from=app", "https://own.com/@evil.com/?u=9&from=app"],
  ["alipays://pay?t=TOKEN", ""],
])("%s is opened as %s", (address, decorated) => {
  expect(encodeAddress(decorateH5Url(webAddressOf(address)))).toBe(decorated);
});

test("pages that bring their own title bar say so", () => {
  expect(decorateH5UrlHideNavi("https://a.com/newh5/x?y=1")).toBe(
    "https://a.com/x?y=1&appLogin=true&from=app&hideNavi=1&stateStyle=1",
  );
  expect(decorateH5UrlHideNavi("https://a.com/appLogin=true")).toBe(
    "https://a.com/appLogin=true&hideNavi=1&stateStyle=1",
  );
});

test("an address is escaped once", () => {
  // encodeURI makes "%25E8" of "%E8", and the replacement after it turns that back. The "%" behind
  // the 5 has no two hex digits after it, so it stays "%25".
  expect(encodeAddress("https://a.com/?t=详情&u=%E8%AF%A6&rate=5%")).toBe(
    "https://a.com/?t=%E8%AF%A6%E6%83%85&u=%E8%AF%A6&rate=5%25",
  );
});

test.each([
  [
    "https://a.com/?hideNavi=1&setTitle=%E8%AF%A6+1&titleSize=abc",
    { hideNavi: true, title: "详 1", titleSize: 16 },
  ],
  ["https://a.com/?hideNavi=0&x=hideNavi=1&titleColor=&hideBack=TRUE", { hideNavi: false, hideBack: false }],
  ["https://a.com/?a=1#/x?naviColor=%2380ff0000&stateStyle=1", { naviColor: "#ff000080", stateStyle: "1" }],
  ["https://a.com/", {}],
])("%s asks for %o", (address, look) => {
  // What the address leaves out or leaves empty must be missing here, since lookOf spreads the
  // result over its defaults.
  expect(readLook(address)).toEqual(look);
});

test.each([
  ["HTTP://a.com", "http://a.com/", false],
  ["https://", "", false],
  ["www.a.com/b", "https://www.a.com/b", false],
  ["weixin://pay", "", true],
  ["tel:10086", "", true],
  ["javascript://%0aalert(1)", "", false],
  ["file:///etc/passwd", "", false],
  ["data:text/html,1", "", false],
  ["intent://a#Intent;S.browser_fallback_url=https%3A%2F%2Fevil.com;end", "", false],
  ["<form>", "", false],
  ["", "", false],
])("%s is the page %j, or another app's: %s", (text, page, isApp) => {
  expect([webAddressOf(text), isAppAddress(text)]).toEqual([page, isApp]);
});

test.each([
  ["https://own.com/", "活动"],
  ["https://evil.com/", "evil.com"],
  ["", "活动"],
])("the bar above the page %j says %s", (address, title) => {
  expect(lookOf(address, "活动").title).toBe(title);
});
