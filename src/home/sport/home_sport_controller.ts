import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { fetchResourceList, lastResourceList } from "../../core/config/resource_lists.ts";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { isSameRecord, tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { once } from "../../core/json/once.ts";
import type { MatchSportsType } from "../../core/match_sports_type.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { fetchHotExperts, type HotExpertModel } from "../../expert/hot_expert.ts";
import { type PlanFeed, plansFreshMs } from "../../expert/plans/plan_feed.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable, MutableDisposable } from "../../kit/disposable.ts";
import { LiveApi, type LiveInfoModel, RoomList } from "../../live/room/live_room_api.ts";
import { Analytics } from "../../platform/analytics.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import type { HotExpertChannel } from "../channels/home_hot_expert_section.tsx";
import { refreshLiveMark } from "../channels/refresh_live_mark.ts";
import { HomePlanFeedController } from "./home_plan_feed_controller.ts";
import {
  HeadSectionType,
  type PlanTab,
  readSportChannel,
  type SportChannelConfig,
} from "./sport_channel_config.ts";
import { countVisit } from "./visit_count.ts";

/** After a tap on another tab one still sees the list before it for less than that. */
const slideMs = 600;

export interface SportChannel {
  /** Also the id of the editors' list. */
  rid: string;
  title: string;
  sportsId: MatchSportsType;
}

/** A sport under 发现: a head of sections, and below it lists of plans. */
export class HomeSportController extends Controller {
  readonly items = this.own(
    new Loaded<readonly ResourceConfigItem[]>(
      () => fetchResourceList(this.channel.rid),
      () => this.onItems(),
    ),
  );
  config: SportChannelConfig | null = null;

  /** The lives of this sport, and which of them the user has booked. */
  readonly rooms = this.own(
    new LoadedForUser<readonly LiveInfoModel[]>(
      () => LiveApi.fetchRoomList({ type: RoomList.byRecord, sportsId: this.channel.sportsId }),
      () => this.onRooms(),
    ),
  );

  /** The ways to be a hot expert, such as 命中. */
  hotExpertChannels: readonly HotExpertChannel[] = [];
  /** None as long as no channel may be shown. */
  hotExpertTabs: TabController | null = null;
  private readonly hotExperts = new Map<number, Loaded<readonly HotExpertModel[]>>();
  /** Rooms begin and end, and with them what experts do, while one looks at them. */
  readonly current = this.own(new KeptCurrent(() => this.reloadWhatIsLive()));

  /** The lists of plans below the head, and which of them is shown. */
  planTabs: readonly PlanTab[] = [];
  planTabBar: TabController | null = null;
  private readonly choices = this.own(new MutableDisposable());
  /** Those that the user has seen, by the keys of their tabs. */
  private readonly feeds = new Map<string, HomePlanFeedController>();
  private readonly currentPlans = this.own(
    new KeptCurrent(() => Promise.all([this.items.load(), this.eachFeed((plans) => plans.reload())]), {
      isLive: false,
      freshMs: plansFreshMs,
    }),
  );

  /** One pull renews everything that the user has seen. */
  readonly refresher = new PullRefreshController({ onRefresh: () => this.refresh() });
  private shownItems: readonly ResourceConfigItem[] | null = null;

  constructor(readonly channel: SportChannel) {
    super();
  }

  override onInit(): void {
    this.own(disposable(Container.find(ShowRuleService).subscribe("", () => this.applySubTabs())));
    const last = lastResourceList(this.channel.rid);
    if (last) this.items.setData(last);
    void this.items.load();
    void this.rooms.load();
    void refreshLiveMark();
  }

  override onClose(): void {
    for (const part of [...this.feeds.values(), ...this.hotExperts.values()]) part.dispose();
  }

  /** How many live rooms there were at the last time: so many will likely come. */
  get expectedRooms(): number {
    return Number(StorageService.read(this.roomCountKey) ?? 2);
  }

  private get roomCountKey(): string {
    return `live_rooms_${this.channel.rid}`;
  }

  private onRooms(): void {
    if (this.rooms.isCurrent) void StorageService.write(this.roomCountKey, this.rooms.data!.length);
    this.notify();
  }

  /** Those of one way to be a hot expert. */
  hotExpertsOf(id: number): Loaded<readonly HotExpertModel[]> {
    const known = this.hotExperts.get(id);
    if (known) return known;
    const fetch = () => fetchHotExperts(this.channel.sportsId, id);
    const experts = this.forSameViews(
      () => new Loaded<readonly HotExpertModel[]>(fetch, () => this.notify()),
    );
    this.hotExperts.set(id, experts);
    void experts.load();
    return experts;
  }

  /** The plans of a tab, from the first time that it is seen. */
  feedOf(tab: PlanTab): HomePlanFeedController {
    const known = this.feeds.get(tab.key);
    if (known) return known;
    const isSeen = () => this.currentPlans.isSeen && this.planTab?.key === tab.key;
    const feed = this.forSameViews(() =>
      new HomePlanFeedController(this.channel.sportsId, tab, isSeen).init(),
    );
    const loading = feed.plans.load();
    if (this.feeds.size === 0) void this.leaveIfEmpty(loading); // the app has chosen it, not the user
    this.feeds.set(tab.key, feed);
    return feed;
  }

  /** The one that is shown. */
  private get planTab(): PlanTab | undefined {
    return this.planTabs[this.planTabBar?.index ?? 0];
  }

  /** The user comes to the lists of plans, or leaves them. */
  setPlansSeen(isSeen: boolean): void {
    this.currentPlans.setSeen(isSeen);
    if (!isSeen) this.onPlansLeft();
  }

  private onPlansLeft(): void {
    for (const feed of this.feeds.values()) feed.onLeft();
  }

  private eachFeed<T>(act: (plans: PlanFeed) => Promise<T>): Promise<T[]> {
    return Promise.all([...this.feeds.values()].map(({ plans }) => act(plans)));
  }

  private async refresh(): Promise<unknown> {
    const loading = Promise.all([
      this.items.refresh(),
      this.rooms.refresh(),
      refreshLiveMark(),
      ...this.hotExpertChannels.map(({ id }) => this.hotExpertsOf(id).refresh()),
      this.eachFeed((plans) => plans.refresh()),
    ]);
    await this.leaveIfEmpty(loading);
    return loading;
  }

  /**
   * Shows the second list in place of the current one, if there turns out to be nothing in that: who follows nobody sees
   * what the editors recommend. A visitor stays where he is asked to sign in.
   */
  private async leaveIfEmpty(loading: Promise<unknown>): Promise<void> {
    const tab = this.planTab;
    await loading;
    const feed = tab && tab === this.planTab && this.feeds.get(tab.key);
    if (feed && !feed.asksForLogin && feed.plans.state === LoadingState.empty) this.planTabBar?.select(1);
  }

  /** Of the hot experts those that are shown, and what has got lost on the way. */
  private async reloadWhatIsLive(): Promise<void> {
    const shown = this.hotExpertTabs?.index;
    const experts = this.hotExpertChannels
      .map(({ id }) => this.hotExpertsOf(id))
      .filter(({ isCurrent }, index) => index === shown || !isCurrent);
    await Promise.all([this.rooms.load(), refreshLiveMark(), ...experts.map((list) => list.load())]);
  }

  private onItems(): void {
    const items = this.items.data;
    if (items && !isSameRecord(items, this.shownItems)) {
      this.shownItems = items;
      this.config = readSportChannel(items);
      this.applySubTabs();
      this.applyPlanTabs(this.config.planTabs);
    }
    this.notify();
  }

  /** The channels of hot experts that a show rule allows. */
  private applySubTabs(): void {
    if (!this.config) return;
    const channels = allowedByRule(this.config.hotExpertChannels);
    if (isSameRecord(channels, this.hotExpertChannels)) return;
    const selected = this.hotExpertChannels[this.hotExpertTabs?.index ?? 0];
    const index = selected
      ? channels.findIndex(({ id }) => id === selected.id)
      : (this.countVisit("expertShow", HeadSectionType.hotExperts, channels) ?? 0);
    this.hotExpertChannels = channels;
    this.hotExpertTabs = channels.length > 0 ? new TabController(channels.length, Math.max(index, 0)) : null;
    this.notify();
  }

  /** A list that has changed leaves the user on the tab where he is. */
  private applyPlanTabs(given: readonly PlanTab[]): void {
    const tabs = given.filter(once(({ key }) => key));
    if (tabs.length === 0 || isSameRecord(tabs, this.planTabs)) return;
    const current = this.planTab;
    const place = current ? tabs.findIndex(({ key }) => key === current.key) : this.firstPlanTab(tabs);
    for (const [key, feed] of this.feeds) {
      const [before, after] = [this.planTabs, tabs].map((list) => list.find((tab) => tab.key === key));
      if (isSameRecord(before, after)) continue;
      feed.dispose();
      this.feeds.delete(key);
    }
    this.planTabs = tabs;
    this.planTabBar = new TabController(tabs.length, Math.max(place, 0));
    this.choices.hold(this.planTabBar.changes.on((index) => this.onPlanTab(index)));
  }

  private firstPlanTab(tabs: readonly PlanTab[]): number {
    const afterVisit = this.countVisit("planShow", HeadSectionType.plans, tabs);
    if (afterVisit !== null) return afterVisit;
    return Session.isSignedIn ? 0 : tabs.findIndex(({ isSelected }) => isSelected);
  }

  private countVisit(name: "planShow" | "expertShow", type: number, tabs: readonly { name: string }[]) {
    const rule = this.config!.visitRules.find((other) => other.type === type);
    return countVisit(name, this.channel.sportsId, rule, tabs);
  }

  private onPlanTab(index: number): void {
    this.after(slideMs, () => this.onPlansLeft());
    const label = `{location: ${this.channel.title}, index: ${index}, channelName: ${this.planTabs[index]!.name}}`;
    Analytics.trackEvent("home_sub_channel_tap", label);
  }
}

/** Without the rule only the first. */
function allowedByRule(channels: readonly HotExpertChannel[]): readonly HotExpertChannel[] {
  const rules = Container.find(ShowRuleService);
  if (!rules.flag(ShowRuleKey.homeSubTabs)) return channels.slice(0, 1);
  const ids = tryDecodeJsonMap(rules.contentOf(ShowRuleKey.homeSubTabs))?.ids;
  return channels.filter(({ id }) => Array.isArray(ids) && ids.includes(id));
}
