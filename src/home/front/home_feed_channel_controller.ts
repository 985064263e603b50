/*
 * Runs a front page from the editors' list of entries. The list is read into a layout, the layout
 * decides which parts there are, and each part then loads, fails and recovers on its own, with
 * notify telling the view. Loading has an order: matches start as soon as there is a layout, while
 * the rest waits for onDrawn, which the view calls once it is on the screen. The feed shows one of
 * two lists, picked from the reader's choice and the states of both, and the footer of the page
 * follows the list shown.
 */
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { fetchResourceList, lastResourceList } from "../../core/config/resource_lists.ts";
import { isSameRecord } from "../../core/json/json_text.ts";
import { looseInt } from "../../core/json/loose_values.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { lateEndpoint } from "../../core/net/late_endpoint.ts";
import { PlanFeed } from "../../expert/plans/plan_feed.ts";
import { Controller } from "../../kit/controller.ts";
import type { LiveInfoModel } from "../../live/room/live_room_api.ts";
import { FootballMatches } from "../../match/list/match_api.ts";
import type { MatchSummaryModel } from "../../match/list/match_models.ts";
import type { NewsItemModel } from "../../news/news_models.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadedPages } from "../../ui/page_states/loaded_pages.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { stateOfParts } from "../../ui/page_states/state_of_parts.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import type { HomeChannelTab } from "../home_channels.tsx";
import { type HomeLayoutConfig, readHomeLayout } from "./home_layout_config.ts";
import { coversLeague, planQuery, type SearchFeedRequest } from "./section_sources.ts";

type FeedTab = SearchFeedRequest["type"];

/**
 * The import stands inside a function, so the module isn't requested before lateEndpoint calls it.
 * A plain import here would load it together with the page.
 */
const fetchNewsOfClass = lateEndpoint(() =>
  import("../../news/news_api.ts").then((file) => file.fetchNewsOfClass),
);
const fetchHotPlans = lateEndpoint(() =>
  import("../../expert/plans/plan_api.ts").then((file) => file.fetchHotPlans),
);
const fetchRoomList = lateEndpoint(() =>
  import("../../live/room/live_room_api.ts").then((file) => file.LiveApi.fetchRoomList),
);

/** A front page: the editors' list says what stands on it, and each part loads by itself. */
export class HomeFeedChannelController extends Controller {
  readonly items = this.own(
    new Loaded<readonly ResourceConfigItem[]>(
      () => fetchResourceList(this.channel.id),
      () => this.onItems(),
    ),
  );
  /**
   * Null until the first list has been read. A later load that brings no data leaves the old
   * layout in place, so the page doesn't vanish.
   */
  layout: HomeLayoutConfig | null = null;

  readonly matches = this.own(
    new Loaded<readonly MatchSummaryModel[]>(
      () => this.fetchMatches(),
      () => this.notify(),
    ),
  );

  readonly liveRooms = this.own(
    new LoadedForUser<readonly LiveInfoModel[]>(
      () => this.fetchLiveRooms(),
      () => this.notify(),
    ),
  );

  /**
   * Paged by the id to go on from and not by page number, so articles that appear on top in the
   * meantime don't shift the next page. The page size is read at the time of the request and
   * follows the current layout.
   */
  readonly news = this.own(
    new LoadedPages<NewsItemModel>(
      (_, before) => fetchNewsOfClass(this.channel.classId!, before, this.pageSize),
      () => this.onFeed(),
      { rowKey: ({ id }) => id },
    ),
  );
  readonly plans = this.own(
    new PlanFeed(
      async (page) =>
        this.planRequest // the editors may have taken them off the page
          ? fetchHotPlans(planQuery(this.planRequest), page, this.pageSize)
          : ApiResponse.of([]),
      () => this.onFeed(),
    ),
  );
  /** For who comes back after more than the time of an article. What is live keeps itself current. */
  readonly current = this.own(new KeptCurrent(() => this.reloadFeed(), { isLive: false, freshMs: 300_000 }));

  /** Of the whole page: its end is that of the list which is shown. */
  readonly refresher = new PullRefreshController({
    onRefresh: async () => {
      // The parts are those of the layout before the pull, as the new list can't be in yet. If it
      // differs, onItems sees to the parts of the new layout.
      const answers = await Promise.all([this.items.refresh(), this.loadParts((part) => part.refresh())]);
      this.followFooter();
      return answers;
    },
    onLoadMore: () => this.shownList?.refresher.loadMore(),
  });

  /**
   * What is wished for, which may differ from feedTab, what is shown. The wish outlives a failed
   * list, so the page can go back to it when the list comes after all.
   */
  private chosenTab: FeedTab = "news";
  private isFeedSeen = false;
  private isDrawn = false;
  /** The editors' list was kept at the last start: nobody has asked for it yet. */
  private isOfLastTime = false;
  /**
   * The list from which the layout was read, kept to tell whether a newly loaded one changes
   * anything.
   */
  private shownItems: readonly ResourceConfigItem[] | null = null;

  constructor(private readonly channel: HomeChannelTab) {
    super();
  }

  /** The lists of the feed that have something to show, or may have. */
  get feedTabs(): readonly FeedTab[] {
    const tabs = [...new Set(this.layout?.feed?.tabs.map(({ type }) => type))];
    const inState = (...states: LoadingState[]) =>
      tabs.filter((tab) => states.includes(this.listOf(tab).state));
    // A list that is loading keeps its tab, an empty one loses it, and failed ones count when
    // nothing else is left. With news failed and plans there, the result is plan; with both
    // failed, it is both.
    const open = inState(LoadingState.success, LoadingState.loading);
    return open.length > 0 ? open : inState(LoadingState.failure);
  }

  get feedTab(): FeedTab | undefined {
    const tabs = this.feedTabs;
    return tabs.includes(this.chosenTab) ? this.chosenTab : tabs[0];
  }

  /** Of the page as a whole: a feed that has failed says so itself. */
  get state(): LoadingState {
    const { banners = [], menus = [] } = this.layout ?? {};
    const hasPictures = banners.length + menus.length > 0;
    const hasParts = this.parts.some(({ state }) => state === LoadingState.success);
    // A feed tab is there even if its list has failed, and counts as something to show, so the
    // failure isn't reported twice, by the section and by the page.
    return stateOfParts(this.parts, hasPictures || hasParts || this.feedTab !== undefined);
  }

  get feedState(): LoadingState | undefined {
    return this.shownList?.state;
  }

  /** What the plans of the feed are, for the backend. */
  get planRequest(): (SearchFeedRequest & { type: "plan" }) | undefined {
    return this.layout?.feed?.tabs.find((tab) => tab.type === "plan");
  }

  override onInit(): void {
    // Each list has its own refresher. A change in either is passed on, but followFooter takes
    // over the footer of the one that is shown.
    for (const list of [this.news, this.plans])
      this.own(list.refresher.changes.on(() => this.followFooter()));
    const last = lastResourceList(this.channel.id);
    this.isOfLastTime = last !== null;
    // With a kept list the page can be put together at once, and the request for a fresh one is
    // left to onDrawn.
    if (last) this.items.setData(last);
    else void this.items.load();
  }

  /** The page stands on the screen: now the rest of it may have the line and the processor. */
  onDrawn(): void {
    if (this.isDrawn) return;
    // Set before anything else: if there is no layout yet, the parts below are none, and onItems
    // must find the flag to load them when the list comes.
    this.isDrawn = true;
    if (this.isOfLastTime) void this.items.load();
    // The matches are left out because onItems has already started them.
    void this.loadParts(async (part) => {
      if (part !== this.matches) await part.load();
    });
  }

  async untilMatchesCame(): Promise<void> {
    // A notification may be about something else, so the state is looked at again after each one.
    // Without a layout or a match entry there is nothing to wait for.
    while (this.layout?.matchSource && this.matches.state === LoadingState.loading) {
      await new Promise<void>((resolve) => {
        const stop = this.subscribe("", () => {
          stop();
          resolve();
        });
      });
    }
  }

  selectFeedTab(tab: FeedTab): void {
    this.chosenTab = tab;
    this.followFooter();
    this.notify();
  }

  /** Asks again for what has failed. */
  retry(): void {
    if (!this.items.isCurrent) void this.items.load();
    void this.loadParts(async (part) => {
      // Failed parts begin anew, outdated ones are reloaded over what they show, and current ones
      // are left alone.
      if (part.state === LoadingState.failure) part.startOver();
      else if (!part.isCurrent) await part.reload();
    });
  }

  /** There is something of it to read on the screen, or no longer. */
  setFeedSeen(isSeen: boolean): void {
    this.isFeedSeen = isSeen;
    this.keepWhatIsRead();
  }

  private get pageSize(): number {
    return this.layout?.feed?.pageSize ?? 20;
  }

  private get shownList(): LoadedPages<NewsItemModel> | PlanFeed | undefined {
    return this.feedTab && this.listOf(this.feedTab);
  }

  private listOf(tab: FeedTab): LoadedPages<NewsItemModel> | PlanFeed {
    return tab === "news" ? this.news : this.plans;
  }

  private followFooter(): void {
    this.refresher.setFooter(this.shownList?.refresher.footer ?? "idle");
  }

  private onItems(): void {
    const items = this.items.data;
    // The fresh list is often the same as the kept one; then the layout stays and the parts aren't
    // loaded a second time.
    if (items && !isSameRecord(items, this.shownItems)) {
      const isFirst = this.layout === null;
      this.shownItems = items;
      this.layout = readHomeLayout(items);
      const { tabs, defaultTab } = this.layout.feed ?? { tabs: [], defaultTab: "news" };
      // The editors' default counts for the first layout. Later the reader's choice stays, unless
      // the new feed has no such tab.
      if (isFirst || !tabs.some(({ type }) => type === this.chosenTab)) this.chosenTab = defaultTab;
      // Has to come after the layout is set, since both the choice of parts and their requests
      // read it. Before the page is drawn, the matches alone may load.
      void this.loadParts(async (part) => {
        if (this.isDrawn || part === this.matches) await part.reload();
      });
    }
    this.notify();
  }

  private onFeed(): void {
    this.keepWhatIsRead();
    this.notify();
  }

  /** Who has had a second to read what stands in for a list that got lost stays with it. */
  private keepWhatIsRead(): void {
    const { feedTab, feedState, isFeedSeen } = this;
    if (feedTab && feedState === LoadingState.success && isFeedSeen)
      this.after(1_000, () => {
        // Nothing on the screen changes here, hence no notify. If news return after 300 ms,
        // feedTab is news again by the time this runs and the plans aren't made the choice; if
        // they return later, the plans stay.
        if (this.feedTab === feedTab && this.isFeedSeen) this.chosenTab = feedTab;
      });
  }

  private reloadFeed(): void {
    void this.items.load();
    for (const { type } of this.layout?.feed?.tabs ?? []) void this.listOf(type).reload();
  }

  /** What the editors want to be loaded. */
  private get parts() {
    // Without a layout there are no parts, and loadParts then has nothing to do.
    const { matchSource = null, liveSource = null, feed = null } = this.layout ?? {};
    return [
      ...(matchSource ? [this.matches] : []),
      ...(liveSource ? [this.liveRooms] : []),
      ...(feed?.tabs.some(({ type }) => type === "news") ? [this.news] : []),
      ...(this.planRequest ? [this.plans] : []),
    ];
  }

  private loadParts(load: (part: (typeof this.parts)[number]) => Promise<unknown>) {
    return Promise.all(this.parts.map(load));
  }

  private async fetchLiveRooms(): Promise<ApiResponse<readonly LiveInfoModel[]>> {
    const source = this.layout?.liveSource;
    if (!source) return ApiResponse.of([]);
    const reply = await fetchRoomList({ type: source.type, sportsId: source.sportsId });
    // The leagues are sorted out before the cut, so the limit counts rooms that can be shown.
    return ApiResponse.map(reply, (rooms) =>
      rooms.filter(({ leagueId }) => coversLeague(source, leagueId)).slice(0, source.limit),
    );
  }

  private async fetchMatches(): Promise<ApiResponse<readonly MatchSummaryModel[]>> {
    const source = this.layout?.matchSource;
    // Covers a missing entry as well: its sport is undefined, so the answer is an empty list
    // without a request.
    if (source?.sportsId !== MatchSportsType.football) return ApiResponse.of([]);
    // Taken before the wait, so that the answer is filtered by the settings it was requested with,
    // even if the layout changes meanwhile.
    const { leagueIds, showStatus, limit } = source;
    const reply = await FootballMatches.custom(leagueIds.join());
    const isWanted = ({ status }: MatchSummaryModel) => showStatus.includes(looseInt.fromJson(status) ?? -1);
    return ApiResponse.map(reply, (matches) => matches.filter(isWanted).slice(0, limit));
  }
}
