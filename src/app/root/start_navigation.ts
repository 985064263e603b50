import { AppConfigStore } from "../../core/config/config_store.ts";
import { Settings } from "../../core/environment/settings.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { loadToOpen } from "../../core/navigation/load_to_open.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { inTime, loadOrTell, renewApp } from "../../kit/late_files.ts";
import { Latest } from "../../kit/tasks.ts";
import { openLogin } from "../../pages/account_pages.ts";
import { BackButton } from "../../platform/back_button.ts";
import { loadAppAnew } from "../../platform/load_app_anew.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { MainTabController } from "../shell/main_tab_controller.ts";
import { firstPages } from "./first_pages.tsx";

const loadLiveRooms = loadToOpen(() => import("../../live/room/enter_live_room.ts"));
const loadChats = loadToOpen(() => import("../../pages/chat_pages.ts"));
const loadOutsideLinks = loadOrTell(() => import("../../messages/push/outside_links.ts"));

let pages = firstPages;
let arriving: Promise<boolean> | undefined;
/** Done when the files are there that a link from outside needs. */
let following: Promise<unknown> = Promise.resolve();
/** Who taps another notification while the first one waits for them gets that one. */
const outsideLinks = new Latest();

/** Brings all other pages, unless they are there. */
export function loadPages(): Promise<boolean> | undefined {
  if (pages === firstPages) arriving ??= loadRouteTable();
  return arriving;
}

async function loadRouteTable(): Promise<boolean> {
  try {
    const [table, badge] = await inTime(
      Promise.all([import("./route_table.tsx"), import("../../live/room/paid_live_room_float_entry.tsx")]),
    );
    badge.offerPaidLiveRooms(); // a link may open a plan first
    pages = table.RouteTable;
    void following.then(() => setTimeout(table.preparePagesAhead)); // a link may wait for another one
  } catch (error) {
    AppLogger.warning("Router", "The route table could not be loaded", undefined, error);
  }
  arriving = undefined;
  return pages !== firstPages;
}

/** For whoever opens one: on a slow line he sees that his tap counts. */
function showLoadingOfPages(): Promise<boolean> | undefined {
  const loading = loadPages();
  return loading && showLoadingWhile(loading);
}

/** Hands the pages down to the router, and opens the first one. */
export function openMainPage(): void {
  AppRouter.use({
    findPage: (path) => pages.get(path),
    loadPages: showLoadingOfPages,
    mainTabs: () => Container.findOrNull(MainTabController),
    openLiveRoom: async (args) => (await loadLiveRooms())?.enterLiveRoom(args),
    openChat: async (args) => (await loadChats())?.openChat(args),
    selectHomeSubTab: async (rid) => {
      const { HomePageController } = await import("../../home/home_page_controller.ts");
      Container.find(HomePageController).switchToTab(rid);
    },
    vipCentreAddress: () => Container.find(AppConfigStore).findConfig("vip_center")?.content,
  });
  Session.askForLogin.fill(askForLogin);
  renewApp.fill(async () => void (await loadAppAnew()));
  Session.whenUserLeaves(() => AppRouter.closeMemberPages());
  AppRouter.resetToMainPage();
}

/** Follows the browser's back button and its address, whose page opens when the user has been let in. */
export function openPagesOfAddress(launched: Promise<void>): void {
  const { stack } = AppRouter;
  BackButton.follow({
    depth: () => stack.routes.length,
    back: () => stack.back(),
    whenReady: loadPages,
  });
  stack.changes.on(() => BackButton.sync());

  let firstAddress = location.href;
  // With what index.html writes behind it when it begins anew, the next start wouldn't do so any more.
  if (/^\?\d+$/.test(location.search)) history.replaceState(history.state, "", `/${location.hash}`);
  addEventListener("hashchange", ({ newURL }) => {
    if (newURL === firstAddress) firstAddress = "";
    void openPageOfAddress(newURL, launched);
  });
  // Of a change just now the event is still to come.
  setTimeout(() => firstAddress && openPageOfAddress(firstAddress, launched));
}

let answer: Promise<boolean> | undefined;

/** Whoever asks while the login page is open waits for its answer. */
function askForLogin(): Promise<boolean> {
  answer ??= openLogin()
    .finally(() => {
      answer = undefined; // what a newcomer is asked may need another login
    })
    .then(async () => {
      const { newcomerStep } = Session;
      Session.newcomerStep = undefined;
      const isStillHere = AppRouter.markPlaceForPage();
      await newcomerStep; // from which a link may lead him elsewhere
      return isStillHere() && Session.isSignedIn && !Session.hasExpired;
    });
  return answer;
}

const outsideLink = /^(alert|link|push)\?/;

/**
 * `/#link?json=…` is a link into the app, or a notification that was tapped. With the demo backend `/#/match/filter?day=1`,
 * or `/#` and a jump record, opens a page over the main one.
 */
async function openPageOfAddress(address: string, launched: Promise<void>): Promise<void> {
  const hash = new URL(address).hash.slice(1);
  if (hash === "") return;
  history.replaceState(history.state, "", location.pathname + location.search);
  await launched;
  while (!Container.isRegistered(MainTabController)) await new Promise(requestAnimationFrame);
  if (outsideLink.test(hash)) {
    const isStillHere = AppRouter.markPlaceForPage();
    const links = loadOutsideLinks();
    following = links;
    // With the pages, or the tab that the server chooses may come in between.
    const loading = outsideLinks.run(() => Promise.all([links, loadPages()]));
    const [files] = (await showLoadingWhile(loading)) ?? [];
    if (isStillHere()) await files?.openOutsideLink(hash);
  } else if (Settings.isDemo) {
    await loadPages();
    const jump = decodeURI(hash);
    const [path = "", query] = jump.split("?");
    if (jump.startsWith("{")) void AppRouter.pushJson(jump);
    else void AppRouter.push(path, Object.fromEntries(new URLSearchParams(query)));
  }
}
