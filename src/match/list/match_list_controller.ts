import { registerBackgroundReconnect } from "../../core/event_bus.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { navigateToRoute } from "../../core/navigation/navigation_helpers.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import { filterMatches, type MatchFilter } from "./filter/filter_modes.ts";
import type { MatchDayItem } from "./match_channels.ts";
import { groupByDay, type MatchDateGroup } from "./match_date_groups.ts";
import { MatchFocusService } from "./match_focus_service.ts";
import { MatchMainController, matchTab } from "./match_main_controller.ts";
import type { ListedMatch } from "./match_models.ts";
import type { MatchSubChannelController } from "./match_sub_channel_controller.ts";

const reloadMs = 30_000;

/** What stands above a list: the sports and the channels, and for some the days. */
const tabsHeight = 84;
const daysHeight = 38;

/** One list of matches: that of a channel, or of one of its days. */
export class MatchListController extends Controller {
  loadState = LoadingState.loading;
  /** What the filter lets through. */
  matches: readonly ListedMatch[] = [];
  groups: readonly MatchDateGroup[] = [];
  readonly scroll = new ScrollController();
  readonly refresher = new PullRefreshController({ onRefresh: () => this.refresh() });

  /** The last reply, whole. */
  private loaded: readonly ListedMatch[] = [];
  private isSeen = false;
  private needsScrollToFocus = true;
  private reloading: Disposable | undefined;
  private readonly loads = this.latest();

  constructor(
    readonly page: MatchSubChannelController,
    readonly day?: MatchDayItem,
  ) {
    super();
  }

  /** How many matches the filter leaves out. */
  get hiddenCount(): number {
    return this.loaded.length - this.matches.length;
  }

  override onInit(): void {
    const main = Container.find(MatchMainController);
    this.own(this.scroll.userScrolls.on((moved) => main.showSportTabs(moved < 0)));
    this.own(this.page.filterChanges.on(() => this.onFilterChanged()));
    this.own(MainTabEvents.tappedTwice.on((path) => path === matchTab && this.returnToFocus()));
    this.own(registerBackgroundReconnect(() => this.returnToFocus()));
    if (this.page.channel.isPersonal) this.own(Session.changes.on(() => this.startOver()));
    void this.load();
  }

  /** The user has come to this list, or left it. Only a list that is seen keeps itself current. */
  setSeen(isSeen: boolean): void {
    this.isSeen = isSeen;
    this.reloading?.dispose();
    if (!isSeen) return;
    Container.find(MatchMainController).list = this;
    this.page.renewDays();
    if (this.loadState !== LoadingState.loading) void this.load();
    if (this.page.channel.isLive) this.reloading = this.every(reloadMs, () => this.load());
  }

  async load(): Promise<void> {
    const { channel, sport } = this.page;
    const reply = await this.loads.run(() => channel.load(sport.lists, this.day?.dateId ?? ""));
    if (!reply) return; // overtaken, or the list is gone
    if (reply.success) this.show(reply.data ?? []);
    else if (this.loaded.length === 0) this.loadState = LoadingState.failure;
    this.notify("match_list");
  }

  /** Forgets what is shown and loads the list as if for the first time. */
  startOver(): void {
    this.show([]);
    this.loadState = LoadingState.loading;
    this.notify("match_list");
    void this.load();
  }

  /** Opens the page on which the user picks leagues of this list. */
  async pickLeagues(): Promise<void> {
    const answer = await navigateToRoute(this.page.sport.filterPage, {
      all: this.loaded,
      selected: new Set(this.matches.map(({ leagueId }) => leagueId)),
      type: this.page.filter.mode,
    });
    if (answer) this.page.applyFilter(answer as MatchFilter);
  }

  /** For the view, once its rows are on the page. */
  scrollToFocusIfWanted(): void {
    if (!this.needsScrollToFocus || this.matches.length === 0) return;
    this.needsScrollToFocus = false;
    const { sport } = this.page;
    const match = this.matches.find((other) => sport.isUnfinished(other));
    const above = tabsHeight + (this.day ? daysHeight : 0);
    if (match) void this.scroll.toRow(match.id, sport.focusTop - above);
  }

  private async refresh(): Promise<void> {
    this.needsScrollToFocus = true;
    await Promise.all([Container.find(MatchFocusService).loadFocusedIds(this.page.sport.id), this.load()]);
  }

  private returnToFocus(): void {
    if (this.isSeen) void this.refresher.refresh();
  }

  private onFilterChanged(): void {
    this.needsScrollToFocus = true;
    if (this.loaded.length > 0) this.show(this.loaded);
    this.notify("match_list");
    if (this.isSeen) void this.load();
  }

  private show(loaded: readonly ListedMatch[]): void {
    this.loaded = loaded;
    this.matches = filterMatches(this.page.sport, loaded, this.page.filter);
    this.groups = groupByDay(this.matches);
    this.loadState = this.matches.length > 0 ? LoadingState.success : LoadingState.empty;
  }
}
