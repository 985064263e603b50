import { registerBackgroundReconnect } from "../../core/event_bus.ts";
import type { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { Wanted } from "../../core/net/wanted.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage, showUnlessTold } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { LiveApi, type LiveInfoModel } from "../../live/room/live_room_api.ts";
import { fetchMatchHead, type MatchHeadModel } from "../../live/room/match_head.ts";
import { type MatchArguments, MatchTabId } from "../../pages/match_pages.ts";
import { Analytics } from "../../platform/analytics.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { MatchFollowService } from "../list/match_follow_service.ts";
import { headOfRow } from "./head_of_row.ts";
import { countdownOver, formatKickoffCountdown } from "./kickoff_countdown.ts";
import { fetchMatchVideos, type MatchLiveRoomModel } from "./match_detail_api.ts";
import { type MatchTab, matchTabsOf } from "./match_detail_tabs.tsx";
import { type MatchFacts, matchFacts } from "./match_facts.ts";

/** What stands above the tabs. */
export const MatchHeaderMode = { animation: "animation", score: "score", video: "video" } as const;
export type MatchHeaderMode = (typeof MatchHeaderMode)[keyof typeof MatchHeaderMode];

/** The page of one match. Its tabs read here what the match is, and how it stands. */
export class MatchDetailController extends Controller<
  "match_countdown" | "match_home" | "match_live_room" | "match_title"
> {
  readonly sport: MatchSportsType;
  readonly matchId: number;
  /** Of the tabs: a head that the list has told stands there before. */
  loadState = LoadingState.loading;
  head: MatchHeadModel | null;
  /** Loads of the head that have failed one after the other. */
  failures = 0;
  headerMode: MatchHeaderMode = MatchHeaderMode.score;
  /** In the bar above the page; once the head has gone, the score stands there instead. */
  showLeagueTitle = true;
  tabs: readonly MatchTab[] = [];
  tabController = new TabController(0);
  readonly videos = this.own(
    new Loaded(
      () => fetchMatchVideos(this.sport, this.matchId),
      () => {},
    ),
  );
  readonly current = this.own(new KeptCurrent(() => this.load({ refreshOnly: true })));
  /** The match begins, or was called off. */
  readonly countdownEnds = new Emitter();

  /** The tabs have yet to follow the head. */
  private needsTabs = true;
  /** They are those of a match that hasn't begun. */
  private hasTabsOfAhead = false;
  private markDrawn = () => {};
  /** The page has been on the screen. */
  private readonly drawn = new Promise<void>((resolve) => {
    this.markDrawn = resolve;
  });
  private readonly countdown = this.own(new MutableDisposable());
  private readonly headWanted = this.own(
    new Wanted(
      () => this.fetchHead(),
      (head) => this.onHead(head),
      () => this.onHead(null, this.failures + 1),
    ),
  );
  /** All that are on. */
  private readonly rooms = this.own(
    new Loaded(
      () => LiveApi.fetchRoomList(),
      () => this.notify("match_home", "match_live_room"),
    ),
  );

  constructor(private readonly opening: MatchArguments) {
    super();
    this.sport = opening.sportsId;
    this.matchId = opening.id;
    this.head = headOfRow(opening.sportsId, opening.row);
  }

  get facts(): MatchFacts | null {
    return this.head && matchFacts(this.sport, this.matchId, this.head);
  }

  /** What is left until the match starts; "00:00:00" for one that has begun or was called off. */
  get countdownText(): string {
    return this.facts?.isAhead ? formatKickoffCountdown(this.facts.kickoff) : countdownOver;
  }

  get videoSources(): readonly MatchLiveRoomModel[] {
    return this.videos.data ?? [];
  }

  /** The rooms in which experts comment on this match. */
  get liveRooms(): readonly LiveInfoModel[] {
    const { sport, rooms } = this;
    return (rooms.data ?? []).filter(
      ({ matchId, sportsId }) => matchId === this.matchId && sportsId === sport,
    );
  }

  /** The live room that the head leads to; 0 when there is none. */
  get liveId(): number {
    return this.liveRooms[0]?.liveId ?? 0;
  }

  override onInit(): void {
    this.own(registerBackgroundReconnect(() => this.onBackgroundReconnect()));
    PageTrailService.recordPage(PageType.matchPlan, this.matchId);
    this.followCountdown();
    void this.loadHead();
  }

  override onReady(): void {
    this.markDrawn();
    this.loadWaysToWatch();
  }

  override onClose(): void {
    PageTrailService.leave(PageType.matchPlan, this.matchId);
  }

  /** A refresh leaves the tabs as they are. False when the head could not be loaded. */
  load({ refreshOnly = false } = {}): Promise<boolean> {
    if (!refreshOnly) this.needsTabs = true;
    this.loadWaysToWatch();
    return this.loadHead();
  }

  /** Whether he follows it, and where it can be watched: the page can open before it knows. */
  private loadWaysToWatch(): void {
    void Container.find(MatchFollowService).loadFollowedIds(this.sport);
    void this.videos.load();
    void this.rooms.load();
  }

  private async loadHead(): Promise<boolean> {
    const reply = await this.headWanted.load();
    return reply?.success ?? true; // the page is gone
  }

  private async fetchHead() {
    const reply = await fetchMatchHead(this.sport, this.matchId);
    await this.drawn; // the tabs of a quick reply would keep the page waiting
    return reply;
  }

  private onHead(head: MatchHeadModel | null, failures = 0): void {
    this.failures = failures;
    if (head) this.show(head);
    else if (this.loadState !== LoadingState.success) this.loadState = LoadingState.failure;
    this.notify("match_home");
  }

  /** After a first load that failed. */
  startOver(): void {
    this.loadState = LoadingState.loading;
    this.notify("match_home");
    void this.load();
  }

  async openVideoPlayer(): Promise<void> {
    const { facts, videos } = this;
    if (facts?.isOver) return showToastMessage("比赛已结束");
    if (!facts?.hasBegun) return showToastMessage("比赛未开始");
    const isStillHere = AppRouter.markPlace();
    if (!videos.data) await showLoadingWhile(videos.load()); // on a slow line the user may be faster than they are
    if (!isStillHere() || this.headerMode !== MatchHeaderMode.score) return;
    if (!videos.data) return showUnlessTold("加载失败");
    if (videos.data.length === 0) return showToastMessage("暂无视频源");
    this.showHeader(MatchHeaderMode.video);
    Analytics.trackEvent("match_detail_video_live", `{id: ${this.matchId}}`);
  }

  openAnimation(): void {
    if (this.facts?.animation) this.showHeader(MatchHeaderMode.animation);
    else showToastMessage("直播未开始");
  }

  closePlayer(): void {
    this.showHeader(MatchHeaderMode.score);
  }

  /** `offset` is how far the head has gone up, in points. Back it changes a little later, so that it doesn't flicker. */
  onHeadScrolled(offset: number): void {
    const showLeagueTitle = offset < (this.showLeagueTitle ? 165 : 160);
    if (showLeagueTitle === this.showLeagueTitle) return;
    this.showLeagueTitle = showLeagueTitle;
    this.notify("match_title");
  }

  onTabTapped(index: number): void {
    Analytics.trackEvent("match_detail_tab", `{index: ${index}, key: ${this.tabs[index]!.title}}`);
  }

  private onBackgroundReconnect(): void {
    if (this.current.isSeen) void this.load({ refreshOnly: true });
  }

  private showHeader(mode: MatchHeaderMode): void {
    this.headerMode = mode;
    this.notify("match_home");
  }

  private show(head: MatchHeadModel): void {
    this.head = head;
    this.loadState = LoadingState.success;
    // With its start a match gets more tabs, however late the whistle is.
    const hasBegun = !this.facts?.isAhead;
    if (this.needsTabs || (hasBegun && this.hasTabsOfAhead)) this.showTabs(matchTabsOf(this.sport, head));
    this.needsTabs = false;
    this.hasTabsOfAhead = !hasBegun;
    this.followCountdown();
  }

  /** The chosen tab stays chosen, wherever it stands now. */
  private showTabs(tabs: MatchTab[]): void {
    const chosen = this.tabs[this.tabController.index]?.id ?? this.firstTab;
    const index = tabs.findIndex(({ id }) => id === chosen);
    this.tabs = tabs;
    this.tabController = new TabController(tabs.length, Math.max(0, index));
  }

  private get firstTab(): number | undefined {
    return this.opening.channelId ?? (this.facts?.isAhead ? MatchTabId.data : undefined);
  }

  /** Ticks every second, as long as there is something to count down. */
  private followCountdown(): void {
    const isRunning = this.countdownText !== countdownOver;
    if (isRunning === (this.countdown.value !== undefined)) return;
    if (isRunning) {
      const tick = () => {
        this.notify("match_countdown");
        this.followCountdown();
      };
      this.countdown.hold(this.every(1000, tick));
      return;
    }
    this.countdown.clear();
    Unasked.run(() => {
      this.countdownEnds.emit();
      void this.load(); // a match that has begun may have other tabs
    });
  }
}
