import { teamFollowChanges } from "../../account/follow/follow_marks.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { Unasked } from "../../kit/unasked.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import { filterMatches } from "./filter/filter_modes.ts";
import type { MatchDayItem } from "./match_channels.ts";
import { groupByDay, type MatchDateGroup } from "./match_date_groups.ts";
import { MatchFollowService } from "./match_follow_service.ts";
import { MatchMainController, matchTab } from "./match_main_controller.ts";
import type { ListedMatch } from "./match_models.ts";
import type { MatchSubChannelController } from "./match_sub_channel_controller.ts";
import { answerOf, takeMatchesAskedAhead } from "./matches_ahead.ts";

/** Until the header of a pull has gone. */
const pullHeaderMs = 600;

/** What stands above a list: the sports and the channels, and for some the days. */
const tabsHeight = 84;
const daysHeight = 38;

type WayToScroll = "jump" | "glide";

/** One list of matches: that of a channel, or of one of its days. */
export class MatchListController extends Controller {
  /** What the filter lets through. */
  matches: readonly ListedMatch[] = [];
  groups: readonly MatchDateGroup[] = [];
  readonly scroll = new ScrollController();
  readonly refresher = new PullRefreshController({ onRefresh: () => this.refresh() });

  /** What the backend gave, whole. */
  private readonly loaded: Loaded<readonly ListedMatch[]>;
  /** What of it is shown. */
  private filtered: readonly ListedMatch[] | null = null;
  /** Set when the list shall go to its first unfinished match as soon as its rows are on the page. */
  private needsScrollToUnfinished: WayToScroll | null = "jump";
  private readonly current: KeptCurrent;
  private firstLoad = Promise.resolve();

  constructor(
    readonly subChannel: MatchSubChannelController,
    readonly day?: MatchDayItem,
  ) {
    super();
    const { isLive, isPersonal } = subChannel.channel;
    const Kind = isPersonal ? LoadedForUser : Loaded;
    this.loaded = this.own(
      new Kind<readonly ListedMatch[]>(
        () => this.fetch(),
        () => this.onLoaded(),
      ),
    );
    this.current = this.own(new KeptCurrent(() => this.loadWithStars(), { isLive }));
  }

  /** How many matches the filter leaves out. */
  get hiddenCount(): number {
    return (this.loaded.data?.length ?? 0) - this.matches.length;
  }

  /** Loads that have failed one after the other. */
  get failures(): number {
    return this.loaded.data ? this.loaded.failures : 0;
  }

  get loadState(): LoadingState {
    const { state } = this.loaded;
    return state === LoadingState.success && this.matches.length === 0 ? LoadingState.empty : state;
  }

  override onInit(): void {
    this.own(this.scroll.userScrolls.on((moved) => this.onUserScroll(moved)));
    this.own(this.subChannel.filterChanges.on(() => this.onFilterChanged()));
    this.own(MainTabEvents.tappedTwice.on((path) => path === matchTab && this.returnToUnfinished()));
    if (this.subChannel.channel.isPersonal) {
      this.own(Container.find(MatchFollowService).saved.on(() => Unasked.run(() => this.load())));
      this.own(teamFollowChanges.on(() => this.onTeamsChanged()));
    }
    const ahead = takeMatchesAskedAhead(this.subChannel.sport, this.subChannel.channel);
    if (ahead?.matches) this.loaded.setData(ahead.matches);
    else this.firstLoad = this.loaded.load(ahead && answerOf(ahead.reply, () => this.fetch()));
  }

  /** The user has come to this list, or left it. Only a list that is seen keeps itself current. */
  setSeen(isSeen: boolean): void {
    this.current.setSeen(isSeen);
    if (!isSeen) return;
    const main = Container.find(MatchMainController);
    // Another list may be too short to bring them back; the one that the user has left stays as it was.
    if (main.list !== this) main.showSportTabs(true);
    main.list = this;
    this.subChannel.renewDays();
  }

  load(): Promise<void> {
    return this.loaded.load();
  }

  startOver(): void {
    this.loaded.startOver();
  }

  /** Opens the page on which the user picks leagues of this list. */
  async pickLeagues(): Promise<void> {
    if (!this.loaded.data) {
      const isStillHere = AppRouter.markPlaceForPage();
      await showLoadingWhile(this.firstLoad); // on a slow line the user may be faster than the matches
      if (!isStillHere() || !this.current.isSeen) return;
    }
    const { sport, filter } = this.subChannel;
    const answer = await sport.pickLeagues({
      sportsId: sport.id,
      all: this.loaded.data ?? [],
      selected: filter.leagues,
      type: this.day ? undefined : filter.mode, // for a day the page always opens with all leagues
    });
    if (answer) this.subChannel.applyFilter(answer);
  }

  /** For the view, when new rows are on the page. */
  scrollToUnfinishedIfWanted(): void {
    if (this.needsScrollToUnfinished) this.scrollToUnfinished(this.needsScrollToUnfinished);
    this.needsScrollToUnfinished = null;
  }

  private scrollToUnfinished(way: WayToScroll): void {
    const { sport, channel } = this.subChannel;
    const isFromTop = channel.isPersonal && sport.showsFollowedFromTop;
    const match = this.matches.find((other) => isFromTop || sport.isUnfinished(other));
    if (!match) return;
    const gap = sport.unfinishedTop - tabsHeight - (this.day ? daysHeight : 0);
    this.scroll.toRow(match.id, gap, { glides: way === "glide" });
  }

  /** The matches of a team that was just followed begin days ago. */
  private onTeamsChanged(): void {
    this.needsScrollToUnfinished = "jump";
    void this.load();
  }

  /** What a pull does. */
  private async refresh(): Promise<boolean> {
    Container.find(MatchMainController).showSportTabs(true);
    const hasSucceeded = await this.loadWithStars();
    this.needsScrollToUnfinished = "glide";
    this.after(pullHeaderMs, () => this.scrollToUnfinishedIfWanted());
    return hasSucceeded;
  }

  /** He may have followed matches on another phone. */
  private async loadWithStars(): Promise<boolean> {
    const [hasSucceeded] = await Promise.all([
      this.loaded.refresh(),
      Container.find(MatchFollowService).loadFollowedIds(this.subChannel.sport.id),
    ]);
    return hasSucceeded;
  }

  /** Goes to the first unfinished match at once, and on to the next one when the reply says that it has ended. */
  private returnToUnfinished(): void {
    if (!this.current.isSeen) return;
    this.scrollToUnfinished("glide");
    this.needsScrollToUnfinished = "glide";
    void this.load();
  }

  private onUserScroll(moved: number): void {
    this.needsScrollToUnfinished = null;
    Container.find(MatchMainController).showSportTabs(moved < 0);
  }

  private onFilterChanged(): void {
    this.needsScrollToUnfinished = "jump";
    this.show();
    this.notify();
    if (this.current.isSeen) void this.load();
  }

  private fetch(): Promise<ApiResponse<readonly ListedMatch[]>> {
    const { channel, sport } = this.subChannel;
    return channel.load(sport.lists, this.day?.dateId ?? "");
  }

  private onLoaded(): void {
    if (this.loaded.data !== this.filtered) {
      const before = this.matches;
      this.show();
      if (this.beginsBelowWhatWasSeen(before)) this.openAnew();
    } else if (this.filtered) this.needsScrollToUnfinished = null; // the load has failed, and the list stays as it is
    this.notify();
  }

  /** Whether nothing above the end of the screen is left, as over night. In 关注 it is the user who takes matches out. */
  private beginsBelowWhatWasSeen(before: readonly ListedMatch[]): boolean {
    if (this.subChannel.channel.isPersonal) return false;
    const seen = this.scroll.seenRows();
    const lastSeen = before.findLastIndex(({ id }) => seen.includes(id));
    const ids = new Set(this.matches.map(({ id }) => id));
    return lastSeen >= 0 && !before.slice(0, lastSeen + 1).some(({ id }) => ids.has(id));
  }

  private openAnew(): void {
    this.needsScrollToUnfinished = "jump";
    if (this.current.isSeen) Container.find(MatchMainController).showSportTabs(true);
  }

  private show(): void {
    this.filtered = this.loaded.data;
    this.matches = filterMatches(this.subChannel.sport, this.filtered ?? [], this.subChannel.filter);
    this.groups = groupByDay(this.matches);
  }
}
