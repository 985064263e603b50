/*
 * Follows links from outside through openOutsideLink and looks at the page stack to see whether a
 * question came up and which page is open at the end. The helper follow plays the user: it waits
 * for a dialog or a change of page, gives the answer and reports both. Tests about several links
 * or a change of page meanwhile call openOutsideLink directly, because there the order of steps
 * matters.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openOutsideLink } from "./outside_links.ts";

beforeEach(() => {
  startWithEmptyPages();
  // Room 5 is the only one that exists; any other id is answered with null.
  fakeBackend({
    "/plan/app-live/room": (data) =>
      accept((data as { id: number }).id === 5 ? { liveId: 5, status: 1 } : null),
  });
});

/**
 * Not percent-encoded, so a plus sign reaches the link as it is. Three ">" that fill one Base64
 * group become "Pj4+", and five in a row always contain such a group, wherever they begin.
 */
const base64 = (jump: object) => Buffer.from(JSON.stringify(jump)).toString("base64");
const own = "http://localhost/h5/#/a";
const isAsked = () => AppRouter.stack.top?.kind === "dialog";

/** Follows the link, answers what it asks and tells whether it did, and where that has led. */
async function follow(link: string, answer = "confirm") {
  // Not awaited here, since a link that asks something can't finish before the answer below.
  const following = openOutsideLink(link);
  // A link that leads nowhere never meets the condition, so running out of time is a valid outcome
  // and is swallowed.
  await vi
    .waitFor(() => expect(isAsked() || !AppRouter.isCurrentPath("/main")).toBe(true), 50)
    .catch(() => {});
  // Must be read before the answer, which removes the dialog.
  const wasAsked = isAsked();
  if (wasAsked) AppRouter.stack.pop(answer);
  // The answer may still have to take effect. The limit of 20 ms keeps a link that doesn't finish
  // from blocking the test.
  if (AppRouter.isCurrentPath("/main"))
    await Promise.race([following, new Promise((go) => setTimeout(go, 20))]);
  return [wasAsked, AppRouter.currentRoute];
}

// Each row gives the link, whether a question is expected and the route at the end. A foreign
// address is asked about even when it is only an argument of an app page. The script is refused
// without a question because its scheme isn't http or https, and a question without a path is put
// but leads nowhere.
test.each<[name: string, link: string, wasAsked: boolean, route: string]>([
  ["a page", `link?json=${base64({ path: "/match/filter" })}`, false, "/match/filter"],
  ["a page, with a plus", `link?json=${base64({ path: "/web", arguments: { a: ">>>>>" } })}`, false, "/web"],
  ["an own web page", `link?json=${base64({ path: own })}`, false, "/customModel"],
  ["a foreign one", `link?json=${base64({ path: "https://a.com/b" })}`, true, "/customModel"],
  [
    "one inside a page",
    `link?json=${base64({ path: "/my/vip", arguments: { url: "a.com" } })}`,
    true,
    "/my/vip",
  ],
  [
    "a script",
    `link?json=${base64({ path: "/web", arguments: { url: "javascript:alert(1)" } })}`,
    false,
    "/main",
  ],
  ["nonsense", "link?json=%", false, "/main"],
  ["a question", `alert?type=4&path=/freePlan&params=${encodeURIComponent('{"a":1}')}`, true, "/freePlan"],
  ["a question about nothing", "alert?type=4", true, "/main"],
  ["a room that isn't there", "alert?type=2&liveId=6", false, "/main"],
  ["a push", `push?payload=${encodeURIComponent('{"extraMap":{"path":"/freePlan"}}')}`, false, "/freePlan"],
  ["a push without a path", `push?payload=${encodeURIComponent('{"title":"a"}')}`, false, "/main"],
])("a link to %s", async (_name, link, wasAsked, route) => {
  expect(await follow(link)).toEqual([wasAsked, route]);
});

test("a page that is open already isn't opened once more", async () => {
  const link = (id: number) => `link?json=${base64({ path: "/expert/detail", arguments: { id } })}`;
  await follow(link(1));
  // Same path and same arguments as the page on top, so it is dropped. Id 2 differs and gets a
  // page of its own.
  await follow(link(1));
  await follow(link(2));
  expect(AppRouter.stack.routes.map(({ name }) => name)).toEqual([
    "/main",
    "/expert/detail",
    "/expert/detail",
  ]);
});

test("of many links that ask something the newest one does", async () => {
  // Each question closes the one before it, which then doesn't count as confirmed, so /a and /b
  // never open.
  for (const path of ["/a", "/b", "/c"]) void openOutsideLink(`alert?type=4&path=${path}`);
  expect(AppRouter.stack.routes.filter(({ kind }) => kind === "dialog")).toHaveLength(1);
  AppRouter.stack.pop("confirm");
  await vi.waitFor(() => expect(AppRouter.currentRoute).toBe("/c"));
});

test("whoever doesn't want to visit a foreign page stays", async () => {
  expect(await follow(`link?json=${base64({ path: "https://a.com/b" })}`, "cancel")).toEqual([true, "/main"]);
});

test("an invitation into a room opens nothing over what the user does meanwhile", async () => {
  Session.token = "t";
  const following = openOutsideLink("alert?type=2&liveId=5");
  // Pushed while the room is still being fetched, so the user is no longer where the link found
  // him.
  AppRouter.stack.push({ name: "/pay", kind: "page", render: () => null });
  await following;
  expect(isAsked()).toBe(false);
  // Here /pay is already open when the link comes, so the invitation may appear over it; the
  // second one replaces the first.
  await openOutsideLink("alert?type=2&liveId=5");
  await openOutsideLink("alert?type=2&liveId=5");
  expect(AppRouter.stack.routes.filter(({ kind }) => kind === "dialog")).toHaveLength(1);
});
