/*
 * Drives AppRouter over a small page table and a main page with two tabs, and judges it by where
 * the user ends up: the page stack, the route history, the chosen tab, or the live room or chat
 * that was opened. A jump goes in through push or pushJson, and the router asks `floors` for
 * everything it needs from the app. The router, Session and the page trail are shared by all tests
 * here. The hook restores the floors, the tabs and the main page, but what a test leaves in
 * Session stays for the next ones.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Toasts } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { AppLogger } from "../log/app_logger.ts";
import { Session } from "../session.ts";
import { AppRouter } from "./app_router.ts";
import { isOnTop } from "./page_opener.ts";
import { PageTrailService } from "./page_trail.ts";
import { PageType } from "./page_type.ts";

const pages = new Set([
  "/main",
  "/login",
  "/customModel",
  "/my/vip",
  "/my/order",
  "/match/filter",
  "/expert/detail",
  "/expert/viewpoint",
  "/expertLive/expertLivePage",
  "/messageCenter",
]);
const tabs = {
  path: "/home",
  startPath: "/home",
  // Undefined while the start tab is shown. A test that sets startPath and path together thus
  // changes the tab without a choice by the user.
  get chosenPath() {
    return this.path === this.startPath ? undefined : this.path;
  },
  get pageType() {
    // Other tabs, such as /discover, have no page type.
    return { "/home": PageType.home, "/match": PageType.match }[this.path];
  },
  findTab: (link: string) => ["/home", "/match"].find((path) => path === (link === "首页" ? "/home" : link)),
  selectTabByPath: vi.fn((path: string) => {
    tabs.path = path;
  }),
};
/**
 * Whatever a test replaces through AppRouter.use must also be listed here, or the hook wouldn't
 * undo it for the next test.
 */
const floors = {
  // /my/order is the one page for members, which the login tests rely on.
  findPage: (path: string) =>
    pages.has(path) ? { render: () => null, transitionMs: 0, forMembers: path === "/my/order" } : undefined,
  loadPages: (): Promise<boolean> | undefined => undefined,
  mainTabs: () => tabs as typeof tabs | null,
  selectHomeSubTab: vi.fn(),
  openLiveRoom: vi.fn(async (_args: Record<string, unknown>): Promise<unknown> => "left the room"),
  openChat: vi.fn(async () => "left the chat"),
  vipCentreAddress: (): string | undefined => undefined,
};

beforeEach(() => {
  // whereabouts() reads the last calls of these mocks, so a call from an earlier case would pass
  // for the result of this one.
  vi.clearAllMocks();
  tabs.startPath = tabs.path = "/home";
  AppRouter.use(floors);
  AppRouter.resetToMainPage();
});

/** Where the router stands: the page on top and its arguments, or the tab, the room or the chat that was opened. */
function whereabouts() {
  const { topPage } = AppRouter.stack;
  // The router adds the time of opening to the arguments. It differs from run to run, so only its
  // form is checked.
  const { timestamp, ...args } = (topPage?.arguments ?? {}) as Record<string, unknown>;
  if (floors.openLiveRoom.mock.lastCall) return ["live room", floors.openLiveRoom.mock.lastCall[0].liveId];
  // A jump to a tab and a jump that fails both end on the first page; only the call to
  // selectTabByPath tells them apart.
  if (topPage?.isFirst) return [tabs.selectTabByPath.mock.lastCall?.[0] ?? "nowhere"];
  expect(timestamp).toMatch(/^\d{13}$/);
  return Object.keys(args).length > 0 ? [AppRouter.currentRoute, args] : [AppRouter.currentRoute];
}

const web = (url: string, title = "赛澜汇") => ["/customModel", { url, title }];

// A bare id becomes `id` plus a second name that depends on the page: 7 gives id and expertId on
// /expert/detail, 3 gives id and planId on /expert/viewpoint. `params` counts only where
// `arguments` is missing or null. A title joins arguments that are an object, and wins over
// theirs, but is dropped beside a bare id. For live rooms liveId goes before id.
test.each<[jump: unknown, to: unknown[]]>([
  // Records
  [{ path: "/match/filter" }, ["/match/filter"]],
  [{ path: " /match/filter " }, ["/match/filter"]],
  [{ path: "/match/filter?day=1" }, ["/match/filter?day=1"]],
  [
    { path: "/expert/detail", arguments: { id: 7 }, title: "专家" },
    ["/expert/detail", { id: 7, title: "专家" }],
  ],
  [{ path: "/expert/detail", arguments: { title: "a" }, title: "b" }, ["/expert/detail", { title: "b" }]],
  [{ path: "/expert/detail", arguments: 7 }, ["/expert/detail", { id: 7, expertId: 7 }]],
  [{ path: "/expert/detail", arguments: "7" }, ["/expert/detail", { id: "7", expertId: "7" }]],
  [{ path: "/expert/detail", arguments: 7, title: "专家" }, ["/expert/detail", { id: 7, expertId: 7 }]],
  [{ path: "/expert/viewpoint", params: { id: 3 } }, ["/expert/viewpoint", { id: 3 }]],
  [{ path: "/expert/viewpoint", params: 3 }, ["/expert/viewpoint", { id: 3, planId: 3 }]],
  [{ path: "/expert/viewpoint", arguments: null, params: { id: 3 } }, ["/expert/viewpoint", { id: 3 }]],
  [{ path: "/expert/viewpoint", arguments: { id: 1 }, params: { id: 3 } }, ["/expert/viewpoint", { id: 1 }]],
  [{ path: "/match/filter", arguments: [1, 2], title: "x" }, ["/match/filter"]],
  [{ path: "/match/filter", arguments: 1.5 }, ["/match/filter"]],
  [{ path: "/match/filter", title: null, other: 1 }, ["/match/filter"]],
  [{ path: "/my/vip" }, ["/my/vip"]],
  // Web addresses
  [{ path: "https://a.com/b?c=1", title: "活动" }, web("https://a.com/b?c=1", "活动")],
  [
    { path: "https://a.com/#/b", arguments: 5 },
    ["/customModel", { id: 5, url: "https://a.com/#/b", title: "赛澜汇" }],
  ],
  ["https://a.com/中文", web("https://a.com/中文")],
  ["www.a.com/b", web("www.a.com/b")],
  ["http://", web("http://")],
  ["javascript:alert(1)", ["nowhere"]],
  ["file:///etc/passwd", ["nowhere"]],
  // Live rooms
  [{ path: "/expertLive/expertLivePage", arguments: { id: "5" } }, ["live room", 5]],
  [{ path: "/expertLive/expertLivePage?a=1", arguments: 5 }, ["live room", 5]],
  [{ path: "/expertLive/expertLivePage", arguments: { id: 5, liveId: "6" } }, ["live room", "6"]],
  [{ path: "/expertLive/expertLivePage", arguments: { liveId: 0, id: 0 } }, ["live room", 0]],
  // Main tabs
  [{ path: "首页" }, ["/home"]],
  [{ path: "/home", arguments: { rid: "homepage_live" } }, ["/home"]],
  [{ path: "/match" }, ["/match"]],
  ["/match", ["/match"]],
  // Bare paths
  ["/match/filter", ["/match/filter"]],
  ["\n/match/filter\n", ["/match/filter"]],
  ["match/filter", ["nowhere"]],
  ["/no/such/page", ["nowhere"]],
  // Nonsense
  ["", ["nowhere"]],
  ["   ", ["nowhere"]],
  ["null", ["nowhere"]],
  ["5", ["nowhere"]],
  ["true", ["nowhere"]],
  ["[]", ["nowhere"]],
  ["{}", ["nowhere"]],
  ['"/match/filter"', ["nowhere"]],
  ["{'path':'/match/filter'}", ["nowhere"]],
  ['{"path":"/match/filter"', ["nowhere"]],
  [{ path: 5 }, ["nowhere"]],
  [{ path: "" }, ["nowhere"]],
  [{ path: "constructor" }, ["nowhere"]],
  [{ path: "/match/filter", title: 5 }, ["nowhere"]],
  ["__proto__", ["nowhere"]],
  ["确定", ["nowhere"]],
])("the jump %j leads to %j", (jump, to) => {
  // Strings go in as they are, so that bare paths and broken JSON can be tried; the other jumps
  // are turned into JSON first.
  AppRouter.pushJson(typeof jump === "string" ? jump : JSON.stringify(jump));
  expect(whereabouts()).toEqual(to);
});

test("push gives what the page answered", async () => {
  // The promise settles only when the page closes, so awaiting it before the close would wait
  // forever.
  const answer = AppRouter.push("/match/filter", { leagues: [1] });
  AppRouter.stack.top!.close([2, 3]);
  expect(await answer).toEqual([2, 3]);
});

test("what needs a login isn't opened without one", async () => {
  const login = vi.fn(async () => false);
  Session.askForLogin.fill(login);
  // True and numbers other than 0 ask for the login, and so does requireLogin below: three calls
  // here and one there make the four. As the login is refused, the main page stays on top.
  for (const needLogin of [true, 1, 2]) await AppRouter.push("/my/vip", { needLogin });
  await AppRouter.pushJson("/my/vip", { requireLogin: true });
  expect(login).toHaveBeenCalledTimes(4);
  expect(AppRouter.currentRoute).toBe("/main");
  AppRouter.push("/my/vip", { needLogin: 0 });
  expect(AppRouter.currentRoute).toBe("/my/vip");
});

test("a page for members waits for the login and goes with the logout, from wherever it lies", async () => {
  const { observer, stack } = AppRouter;
  const dialog = (name: string) => stack.push({ name, kind: "dialog", render: () => null });
  // Like a real login, this sets the token before it answers.
  Session.askForLogin.fill(async () => {
    Session.token = "a";
    return true;
  });
  void AppRouter.push("/my/order");
  await vi.waitFor(() => expect(AppRouter.currentRoute).toBe("/my/order"));
  dialog("pay");
  void AppRouter.push("/match/filter");
  dialog("tip");
  // Open are, from below: main, order, pay, filter, tip. The order page goes, and with it the
  // dialog that was opened over it; the filter page and its own dialog stay, though they lie
  // higher.
  AppRouter.closeMemberPages();
  expect(observer.routeHistory).toEqual(["/main", "/match/filter", "tip"]);
  Session.token = "";
  Session.askForLogin.fill(async () => false);
  // The login guards these two ways of opening as well: once it is refused, the stack stays as it
  // was.
  await AppRouter.replace("/my/order");
  await AppRouter.open("/my/order");
  expect(observer.routeHistory).toEqual(["/main", "/match/filter", "tip"]);
});

test("there is one main page and one login page", async () => {
  const { observer, stack } = AppRouter;
  void AppRouter.push("/match/filter");
  // Goes back to the one main page and closes what lies over it, instead of adding a second.
  void AppRouter.push("/main");
  expect(observer.routeHistory).toEqual(["/main"]);
  const answers = [AppRouter.push("/login"), AppRouter.push("/login")];
  stack.push({ name: "code", kind: "dialog", render: () => null });
  // Finds the login page even under a dialog, and waits for the same answer. The first pop below
  // closes the dialog, the second the login page, which answers all three callers with true.
  answers.push(AppRouter.push("/login"));
  expect(observer.routeHistory).toEqual(["/main", "/login", "code"]);
  stack.pop();
  stack.pop(true);
  expect(await Promise.all(answers)).toEqual([true, true, true]);
});

test("a page that the app doesn't know yet opens once when its table has come", async () => {
  const known = new Set(["/main"]);
  const loadPages = vi.fn(async () => false);
  AppRouter.use({ findPage: (path) => (known.has(path) ? floors.findPage(path) : undefined), loadPages });
  const toast = vi.spyOn(Toasts, "show").mockImplementation(() => {});
  await AppRouter.push("/match/filter");
  expect([AppRouter.currentRoute, toast.mock.lastCall?.[0]]).toEqual(["/main", "加载失败"]);
  expect(loadPages, "the user waits for one try").toHaveBeenCalledOnce();

  // Adding to the set stands for the arrival of the table; `!!` turns the returned set into true,
  // the sign of success.
  loadPages.mockImplementation(async () => !!known.add("/match/filter"));
  // Both calls wait for the same table. The first opens the page and gets its answer; the second
  // opens nothing and gets undefined, so one pop is enough to be back on the main page.
  const answers = [AppRouter.push("/match/filter"), AppRouter.push("/match/filter")];
  await vi.waitFor(() => expect(AppRouter.currentRoute).toBe("/match/filter"));
  AppRouter.stack.pop("leagues");
  expect(await Promise.all(answers)).toEqual(["leagues", undefined]);
  expect(AppRouter.observer.routeHistory).toEqual(["/main"]);

  const opening = AppRouter.push("/match/filter");
  tabs.path = "/match"; // the user has gone on
  await opening;
  expect(AppRouter.currentRoute).toBe("/main");
});

test("tokens and the user's id go into no log", () => {
  // The spy sees what the router hands over, so the masking has to happen before the logger is
  // called.
  const log = vi.spyOn(AppLogger, "debug");
  AppRouter.pushJson(
    JSON.stringify({ path: "https://own.com/?token=secret", arguments: { token: "secret" } }),
  );
  Session.userId = "9";
  // Any whole word equal to the user's id is masked, also under another name such as author; 99
  // merely contains it and stays.
  AppRouter.push("/match/filter", { userId: "9", author: "9", rank: 99 });
  const logged = JSON.stringify(log.mock.calls);
  expect(logged).not.toMatch(/secret|\b9\b/);
  expect(logged).toMatch(/\b99\b/);
});

test("who has gone on isn't where he was; who comes back is", () => {
  // The mark is a function to be asked later. It compares places and not movements, so opening a
  // page and closing it again leaves it true, while another tab makes it false.
  const isStillHere = AppRouter.markPlace();
  void AppRouter.push("/match/filter");
  expect(isStillHere()).toBe(false);
  AppRouter.stack.pop();
  expect(isStillHere()).toBe(true);
  tabs.path = "/match";
  expect(isStillHere()).toBe(false);
});

test("what comes by itself keeps away no page that the user has asked for, unless it keeps him", () => {
  const openDialog = () => AppRouter.stack.push({ name: "", kind: "dialog", render: () => null });
  // Two marks of the same place: the first is for something that would itself come unasked, the
  // second for a page the user has asked for. Only the first is put off by a pop-up.
  const [mayAsk, mayOpenPage] = [AppRouter.markPlace(), AppRouter.markPlaceForPage()];
  const popUp = Unasked.run(openDialog);
  expect([mayAsk(), mayOpenPage()]).toEqual([false, true]);
  // Opened outside Unasked.run, so it counts as the user's own step although it lies over the
  // pop-up.
  const question = openDialog(); // to which a tap on it has led
  expect(mayOpenPage()).toBe(false);
  question.close();
  // A guard that answers false keeps the pop-up from being closed, so no page may come over it
  // until the guard is disposed of.
  const keeping = popUp.guardBack(() => false);
  expect(mayOpenPage()).toBe(false);
  keeping.dispose();
  // The start tab moves along, so the user hasn't chosen anything and the page he asked for may
  // still open.
  tabs.startPath = tabs.path = "/match";
  expect(mayOpenPage()).toBe(true);
  popUp.close();
  expect([mayAsk(), mayOpenPage()]).toEqual([false, true]);

  void AppRouter.push("/match/filter");
  const mayStillAsk = AppRouter.markPlace();
  // With a page over the tabs, a change of the start tab beneath doesn't count as leaving.
  tabs.startPath = tabs.path = "/home";
  expect(mayStillAsk()).toBe(true);
});

test("titles of web pages", () => {
  // Titles in `parameters` win over those in the arguments, and the app's own title fills in when
  // both are missing. The last check below shows the same order for a web page opened by its
  // route.
  const titleOf = (args?: unknown, parameters?: Record<string, string>, path = "https://a.com") => {
    AppRouter.push(path, args, { parameters });
    return (AppRouter.stack.top!.arguments as { title: string }).title;
  };
  expect([titleOf(), titleOf({ title: "a" }), titleOf({ title: "a" }, { title: "b" })]).toEqual([
    "赛澜汇",
    "a",
    "b",
  ]);
  expect(titleOf({ url: "https://a.com" }, { title: "b" }, "/customModel")).toBe("b");
});

test("a main tab is shown from wherever one is", () => {
  AppRouter.push("/match/filter");
  // Closes the pages above the tabs first; `rid` then names the part of the home tab to select.
  AppRouter.push("/home", { rid: "homepage_live" });
  expect([AppRouter.currentRoute, tabs.path]).toEqual(["/main", "/home"]);
  expect(floors.selectHomeSubTab).toHaveBeenCalledWith("homepage_live");
});

test("no link takes the user from what keeps him, but a logout does", () => {
  const { stack, observer } = AppRouter;
  for (const link of ["/match", "/main"]) {
    AppRouter.resetToMainPage();
    tabs.path = "/home";
    void AppRouter.push("/match/filter");
    // Showing a tab or the main page means closing this dialog. Its guard refuses, so the link
    // must change nothing at all, neither the stack nor the tab behind it.
    stack.push({ name: "pay", kind: "dialog", render: () => null }).guardBack(() => false);
    void AppRouter.push(link);
    expect([observer.routeHistory, tabs.path]).toEqual([["/main", "/match/filter", "pay"], "/home"]);
  }
  // The reset doesn't ask guards, or an open payment could keep a logged-out user on his page.
  AppRouter.resetToMainPage();
  expect(observer.routeHistory).toEqual(["/main"]);
});

// Ids are equal as text or as number, and a bare id equals an object that holds only this id. One
// argument more, such as channelId, makes it another place.
test.each([
  ["25570008", { id: 25570008 }, true],
  [{ id: "25570008" }, { id: 25570008 }, true],
  [25570008, { id: "25570008" }, true],
  [{ id: "25570009" }, { id: 25570008 }, false],
  [{ id: "25570008", channelId: 104 }, { id: 25570008 }, false],
])("a jump to %j, with %j open", (args, open, isThere) => {
  void AppRouter.push("/expert/detail", open);
  expect(isOnTop("/expert/detail", args)).toBe(isThere);
});

test("before the main page is there, chats open and unknown paths lead to it", async () => {
  // Replaces this one member; the page table from the hook still finds /messageCenter.
  AppRouter.use({ mainTabs: () => null });
  expect(await AppRouter.push("/messageCenter", { serviceId: "5" })).toBe("left the chat");
  // Zero names no service, so the message page opens instead of a chat.
  AppRouter.push("/messageCenter", { serviceId: 0 });
  expect(AppRouter.currentRoute).toBe("/messageCenter");
  AppRouter.stack.reset({ name: "/agree", kind: "page", render: () => null });
  // Elsewhere an unknown path leaves the user where he is. Here no main page lies below, so it
  // leads there.
  expect(await AppRouter.push("/no/such/page")).toBeUndefined();
  expect(AppRouter.observer.routeHistory).toEqual(["/main"]);
});

test("the VIP centre's address comes from the server, when it has one", () => {
  AppRouter.use({ vipCentreAddress: () => "https://own.com/vip" });
  AppRouter.push("/my/vip", { from: "mine" });
  // The address joins the caller's arguments as `url`. Without one from the server no such
  // argument is added, as the plain jump to /my/vip above shows.
  expect(whereabouts()).toEqual(["/my/vip", { from: "mine", url: "https://own.com/vip" }]);
});

test("the history is what is open, whatever was closed or replaced", () => {
  const { observer, stack } = AppRouter;
  for (const path of ["/match/filter", "/my/vip", "/match/filter"]) AppRouter.push(path);
  // `parameters` become the query of the route name, with the space written as a plus.
  AppRouter.push("/expert/detail", 7, { parameters: { from: "a b" } });
  const dialog = stack.push({ name: "", kind: "dialog", render: () => null });
  expect([AppRouter.currentRoute, AppRouter.previousRoute]).toEqual([
    "/expert/detail?from=a+b",
    "/match/filter",
  ]);
  // isCurrentPath leaves the query out of the comparison. The open dialog sets bottomSheetShown
  // but doesn't change which page counts as current.
  expect([AppRouter.isCurrentPath("/expert/detail"), observer.bottomSheetShown]).toEqual([true, true]);
  dialog.close();
  expect([observer.modalRecentlyPopped, observer.bottomSheetShown]).toEqual([true, false]);
  expect(observer.lastModalPoppedAt).toBeInstanceOf(Date);

  stack.pop();
  // Closing a page clears the time of the last closed dialog, and the page's name is noted without
  // its query.
  expect([observer.lastPoppedRouteName, observer.lastModalPoppedAt]).toEqual(["/expert/detail", null]);
  // Replaces the upper /match/filter. Through replace the live room becomes a page of the stack,
  // and openLiveRoom isn't what shows it.
  AppRouter.replace("/expertLive/expertLivePage", { liveId: 5 });
  expect(observer.routeHistory).toEqual(["/main", "/match/filter", "/my/vip", "/expertLive/expertLivePage"]);
  stack.popUntil(({ name }) => name === "/match/filter");
  expect(AppRouter.isRouteInHistory("/my/vip")).toBe(false);
  stack.popUntil(({ isFirst }) => isFirst);
  expect(observer.routeHistory).toEqual(["/main"]);
});

test("back on the first page the trail begins with its tab", () => {
  const trailAfter = (tab: string) => {
    tabs.path = tab;
    // An entry from before, which has to be gone after the return: the trail then holds just the
    // type of the tab, or nothing for a tab without one.
    PageTrailService.recordPage(PageType.push);
    AppRouter.push("/match/filter");
    AppRouter.stack.pop();
    return PageTrailService.entries.map(({ position }) => position);
  };
  expect(trailAfter("/match")).toEqual([PageType.match]);
  expect(trailAfter("/discover")).toEqual([]);
  PageTrailService.clear();
  AppRouter.push("/match/filter");
  AppRouter.stack.pop();
  expect(PageTrailService.entries).toEqual([]);
});
