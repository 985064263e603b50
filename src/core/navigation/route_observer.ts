import type { PageStack, StackChange } from "../../kit/page_stack.ts";
import { AppLogger } from "../log/app_logger.ts";
import { maskLogin } from "../log/mask_login.ts";
import { PageTrailService } from "./page_trail.ts";
import type { PageType } from "./page_type.ts";

/** What others ask about the way the user has taken. Open pages are read from the stack itself. */
export class AppRouteObserver {
  lastPoppedRouteName = "";
  lastPoppedRouteAt: Date | null = null;
  /** Whether the last thing that closed was a dialog or a sheet. */
  modalRecentlyPopped = false;

  constructor(
    private readonly stack: PageStack,
    private readonly currentRoute: () => string,
    private readonly currentTab: () => PageType | undefined,
  ) {
    stack.changes.on((change) => this.follow(change));
  }

  /** The names of the open routes, oldest first. Most dialogs have none. */
  get routeHistory(): string[] {
    return this.stack.routes.map(({ name }) => name).filter((name) => name !== "");
  }

  /** Whether a dialog or a sheet lies on top. */
  get bottomSheetShown(): boolean {
    return this.stack.top?.kind === "dialog";
  }

  get lastModalPoppedAt(): Date | null {
    return this.modalRecentlyPopped ? this.lastPoppedRouteAt : null;
  }

  private follow(change: StackChange): void {
    AppLogger.debug("Router", maskLogin(`Routing: ${this.currentRoute()}`));
    if (change.kind !== "pop") return;
    this.lastPoppedRouteName = change.route.name;
    this.lastPoppedRouteAt = new Date();
    this.modalRecentlyPopped = change.route.kind === "dialog";
    if (this.routeHistory.length === 1) this.restartTrail();
  }

  /** Back on the first page, the way begins anew with the tab that is shown. */
  private restartTrail(): void {
    if (PageTrailService.entries.length === 0) return;
    PageTrailService.clear();
    const tab = this.currentTab();
    if (tab) PageTrailService.recordPage(tab);
  }
}
