import type { ReactNode } from "react";
import { renewAtSecondFailure } from "../../kit/late_files.ts";
import { PageStack, type RouteSpec, type StackRoute } from "../../kit/page_stack.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { isJsonMap, parseIntOrZero } from "../json/schema.ts";
import { AppLogger } from "../log/app_logger.ts";
import { maskLogin } from "../log/mask_login.ts";
import { Session } from "../session.ts";
import { readJump } from "./json_jump.ts";
import { isLiveRoomPath, liveRoomPath, normaliseLiveArguments, pathOf } from "./live_room_path.ts";
import { areOwn, markOwn } from "./own_arguments.ts";
import type { PageType } from "./page_type.ts";
import { AppRouteObserver } from "./route_observer.ts";
import { isUrl } from "./web_address.ts";

type Arguments = Record<string, unknown>;

interface PushOptions {
  /** The query part of the path. */
  parameters?: Record<string, string>;
  /** For the live room's own opener, which pushes its page at the end. */
  skipLive?: boolean;
}

/** A row of the route table. */
export interface TablePage {
  render: (args: unknown) => ReactNode;
  /** Loads its code ahead. */
  prepare?: () => Promise<void>;
  transitionMs?: number;
  /** Shows what belongs to a user: a visitor signs in first, and it closes with the logout. */
  forMembers?: boolean;
  /** Whether it opens with these arguments; always without it. */
  mayOpen?: (args: unknown) => boolean;
}

export interface MainTabs {
  /** The path of the tab that is shown. */
  readonly path: string;
  /** The path of the tab to which the user has gone; none where the app has opened. */
  readonly chosenPath: string | undefined;
  /** What the way of a purchase calls the tab that is shown. */
  readonly pageType: PageType | undefined;
  /** The path of the tab that a link means. */
  findTab(link: string): string | undefined;
  selectTabByPath(path: string): void;
}

/** What the floors above hand down at start. */
interface UpperFloors {
  /** Until `loadPages` has brought the others, only the pages that the app opens with are known. */
  findPage(path: string): TablePage | undefined;
  /** Gives false when they can't be loaded; there is nothing to wait for once they are there. */
  loadPages(): Promise<boolean> | undefined;
  /** None until the main page is open. */
  mainTabs(): MainTabs | null;
  /** Shows a part of the home page, such as "homepage_live". */
  selectHomeSubTab(key: string): void;
  /** Opens the room of `liveId`; pushes its page with `skipLive` at the end. */
  openLiveRoom(args: Arguments): Promise<unknown>;
  /** Opens the chat of `groupId` or `serviceId`. */
  openChat(args: Arguments): Promise<unknown>;
  /** The web page of the VIP centre, when the server names one. */
  vipCentreAddress(): string | undefined;
}

const mainPath = "/main";
const loginPath = "/login";

/** The one way to open a page. */
class Router {
  readonly stack = new PageStack();
  readonly observer = new AppRouteObserver(
    this.stack,
    () => this.currentRoute,
    () => this.above.mainTabs()?.pageType,
  );

  private readonly missPages = renewAtSecondFailure();
  /** Grows when the user goes back where no page closes. */
  private timesLeft = 0;
  private above: UpperFloors = {
    findPage: () => undefined,
    loadPages: () => undefined,
    mainTabs: () => null,
    selectHomeSubTab: () => {},
    openLiveRoom: (args) => this.open(liveRoomPath, args),
    openChat: (args) => this.open("/messageCenter", args),
    vipCentreAddress: () => undefined,
  };

  /** The one place where a feature hands in the part of the way that only it knows. */
  use(floors: Partial<UpperFloors>): void {
    this.above = { ...this.above, ...floors };
  }

  /** The page on top, with its query; dialogs don't count. */
  get currentRoute(): string {
    return addressOf(this.stack.topPage);
  }

  /** The page below the current one. */
  get previousRoute(): string {
    return addressOf(this.stack.routes.filter(({ kind }) => kind === "page").at(-2));
  }

  isCurrentPath(path: string): boolean {
    return pathOf(this.currentRoute) === path;
  }

  /**
   * Remembers where the user is. After a wait the answer tells whether he is still there: who has gone on gets no sheet,
   * question or page opened over what he does now.
   */
  markPlace(): () => boolean {
    const { timesLeft } = this;
    const { top } = this.stack;
    const shownTab = () => this.isCurrentPath(mainPath) && this.above.mainTabs()?.path; // below a page it may change by itself
    const tab = shownTab();
    return () => this.timesLeft === timesLeft && this.stack.top === top && shownTab() === tab;
  }

  /** The user no longer wants what he has asked for here, though he stays. */
  leavePlace(): void {
    this.timesLeft++;
  }

  /**
   * The same for a page that the user has asked for. It also opens over a dialog that has come by itself meanwhile, and
   * when the app has changed the main tab by itself.
   */
  markPlaceForPage(): () => boolean {
    const { timesLeft } = this;
    const { topAsked } = this.stack;
    const tab = this.above.mainTabs()?.chosenPath;
    return () =>
      this.timesLeft === timesLeft &&
      this.stack.topAsked === topAsked &&
      this.above.mainTabs()?.chosenPath === tab;
  }

  /** Whether the user has this main tab before him, with no page above it. */
  isTabShown(path: string): boolean {
    return this.isCurrentPath(mainPath) && this.above.mainTabs()?.path === path;
  }

  /** Nothing covers the main page, no dialog either. */
  get isMainPageFree(): boolean {
    return this.stack.top?.name === mainPath;
  }

  /** Whether a page with this path is open, on top or below others. */
  isRouteInHistory(path: string): boolean {
    return this.observer.routeHistory.includes(path);
  }

  isRegisteredRoute(path: string): boolean {
    return this.above.findPage(path) !== undefined;
  }

  /** For a page that the user will most likely open next. */
  async prepare(path: string): Promise<void> {
    if (!this.isRegisteredRoute(path)) await this.above.loadPages();
    this.above.findPage(path)?.prepare?.();
  }

  /** Opens `path`, a page's path or a web address, and gives what the page answered when it closed. */
  async push(
    path: string,
    args?: unknown,
    { parameters = {}, skipLive = false }: PushOptions = {},
  ): Promise<unknown> {
    AppLogger.debug("Router", describe(path, args, parameters));
    const arriving = this.above.loadPages();
    if (arriving) {
      const isStillHere = this.markPlaceForPage();
      const haveArrived = await arriving; // also for tabs, so that everything opens in its order
      if (!isStillHere()) return undefined; // this was a second tap, or the user has gone on
      if (!haveArrived) return this.tellMissingPages();
    }
    const { title } = parameters; // for a jump that brings none
    // With the time no two pages have the same arguments, also when one is opened twice.
    const values = { ...(title && { title }), ...argumentsFor(path, args), timestamp: String(Date.now()) };
    if (areOwn(args)) markOwn(values);
    if (needsLogin(values) && !(await Session.ensureLoggedIn())) return undefined;
    if (isUrl(path) || path.startsWith("http")) return this.openAddress(path, values, parameters.title);
    if (isLiveRoomPath(path) && !skipLive) return this.above.openLiveRoom(normaliseLiveArguments(values));

    const tab = this.above.mainTabs()?.findTab(pathOf(path));
    if (tab) return this.showTab(tab, values);
    if (pathOf(path) === "/messageCenter" && namesChat(values)) return this.above.openChat(values);
    const url = pathOf(path) === "/my/vip" ? this.above.vipCentreAddress() : undefined;
    return this.open(path, url ? { ...values, url } : values, parameters);
  }

  /** Opens what a server text names: a JSON record with path and arguments, a bare path or a web address. */
  async pushJson(text: string, options: PushOptions & { requireLogin?: boolean } = {}): Promise<unknown> {
    if (options.requireLogin && !(await Session.ensureLoggedIn())) return undefined;
    AppLogger.debug("Router", `push json : ${maskLogin(text)}`);
    const jump = readJump(text);
    return jump ? this.push(jump.path, jump.args, options) : undefined;
  }

  /** Opens a page of the route table. */
  async open(path: string, args?: unknown, parameters?: Record<string, string>): Promise<unknown> {
    if (!this.isRegisteredRoute(pathOf(path)) && (await this.above.loadPages()) === false)
      return this.tellMissingPages();
    if (this.isForMembers(path) && !(await Session.ensureLoggedIn())) return undefined;
    const isOpen = ({ name }: StackRoute) => name === pathOf(path);
    if (pathOf(path) === mainPath && this.stack.routes.some(isOpen)) {
      this.stack.leaveUntil(isOpen);
      return undefined;
    }
    if (pathOf(path) === loginPath && this.stack.routes.some(isOpen))
      return this.stack.routes.find(isOpen)!.result;
    const page = this.pageFor(path, args, parameters);
    return page ? this.stack.push(page).result : this.refuse(path);
  }

  /** Opens a page of the route table in the place of the current one. */
  async replace(path: string, args?: unknown): Promise<unknown> {
    if (this.isForMembers(path) && !(await Session.ensureLoggedIn())) return undefined;
    const page = this.pageFor(path, args);
    return page ? this.stack.replace(page).result : this.refuse(path);
  }

  /** Opens the main page and closes every other. */
  resetToMainPage(): void {
    const page = this.pageFor(mainPath);
    if (page) this.stack.reset(page);
  }

  /** For when the user leaves, also with another in his place. */
  closeMemberPages(): void {
    for (const route of this.stack.routes.filter(({ name }) => this.isForMembers(name)).reverse())
      route.close();
  }

  private isForMembers(path: string): boolean {
    return this.above.findPage(pathOf(path))?.forMembers ?? false;
  }

  /** Shows a main tab, and of the home page the part that `rid` names, unless something keeps the user where he is. */
  private showTab(path: string, { rid }: Arguments): undefined {
    if (!this.isRouteInHistory(mainPath)) this.resetToMainPage();
    else if (!this.stack.leaveUntil(({ name }) => name === mainPath)) return;
    this.above.mainTabs()?.selectTabByPath(path);
    if (path === "/home" && rid) this.above.selectHomeSubTab(String(rid));
  }

  private openAddress(address: string, args: Arguments, title: unknown = args.title): Promise<unknown> {
    return this.open("/customModel", { ...args, url: address, title: title ?? "赛澜汇" });
  }

  private pageFor(
    address: string,
    args?: unknown,
    parameters?: Record<string, string>,
  ): RouteSpec | undefined {
    const name = pathOf(address);
    const page = this.above.findPage(name);
    if (page?.mayOpen?.(args) === false) return undefined;
    const query = new URLSearchParams(address.split("?")[1]);
    return (
      page && {
        name,
        kind: "page",
        render: () => page.render(args),
        arguments: args,
        parameters: { ...Object.fromEntries(query), ...parameters },
        transitionMs: page.transitionMs,
      }
    );
  }

  private tellMissingPages(): undefined {
    this.missPages();
    showToastMessage("加载失败");
  }

  /** A path that no page has: a newer server may know more than this app. */
  private refuse(path: string): undefined {
    AppLogger.debug("Router", `Unknown route accessed: ${maskLogin(path)}`);
    if (!this.isRouteInHistory(mainPath)) this.resetToMainPage();
    if (path !== "") showToastMessage("页面不存在");
  }
}

/** What a page gets: a map, in which a bare id stands under the names that the pages look for. */
function argumentsFor(path: string, args: unknown): Arguments {
  if (isJsonMap(args)) return args;
  if (typeof args !== "string" && !Number.isInteger(args)) return {};
  if (path === "/expert/viewpoint") return { id: args, planId: args };
  if (path === "/expert/detail") return { id: args, expertId: args };
  return { id: args };
}

const needsLogin = ({ needLogin }: Arguments) => needLogin === true || needLogin === 1 || needLogin === 2;

const namesChat = ({ groupId, serviceId }: Arguments) =>
  String(groupId ?? "").trim() !== "" || parseIntOrZero(serviceId) > 0;

function addressOf(route: StackRoute | undefined): string {
  const query = new URLSearchParams(route?.parameters).toString();
  return `${route?.name ?? ""}${query && "?"}${query}`;
}

function describe(path: string, args: unknown, parameters: Record<string, string>): string {
  return maskLogin(`push path : ${path} arguments : ${asText(args)} parameters : ${asText(parameters)}`);
}

function asText(value: unknown): string {
  try {
    return JSON.stringify(value);
  } catch {
    return String(value); // pages may hand over more than JSON
  }
}

export const AppRouter = new Router();
