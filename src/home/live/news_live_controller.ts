/*
 * Holds the state of the live page: banners, hot matches, booked rooms, room lists and plans, with
 * a loader of its own for each. A loader reports back through a callback that ends in notify,
 * which lets the view read the getters again. On opening, the banners known from last time are set
 * first and then everything is requested. After that, news comes in by several ways: a pull, the
 * two KeptCurrent timers of freshness, the refresh event, changed bookings and changed show rules.
 * Room lists are made when their tab is first read and kept by type, while bookings can edit the
 * appointments without a request.
 */
import { bookedRooms } from "../../account/follow/appointments.ts";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { fetchResourceList, lastResourceList } from "../../core/config/resource_lists.ts";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { fetchHotPlans } from "../../expert/plans/plan_api.ts";
import { PlanFeed, plansFreshMs } from "../../expert/plans/plan_feed.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable } from "../../kit/disposable.ts";
import { LiveApi, type LiveInfoModel, onAir, RoomList } from "../../live/room/live_room_api.ts";
import { MatchTabId, openFootballMatch } from "../../pages/match_pages.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import { LiveMark } from "../channels/live_mark.ts";
import { readBannerAspect } from "../sport/sport_channel_config.ts";
import { fetchHotMatches, type HotMatchModel, isAheadOrInPlay } from "./hot_matches.ts";

const bannersId = "app_live_lbt";
/** Tells how high they are. */
const layoutId = "homepage_live";

/** The orders in which the rooms can be seen. */
const recommended = { type: RoomList.recommended, name: "推荐" };
/**
 * Tabs are compared by identity, here in onShowRules and in the view's aria-selected, so code must
 * pass these very objects around and not copies.
 */
const byRecord = { type: RoomList.byRecord, name: "战绩" };
const byHeat = { type: RoomList.byHeat, name: "热度" };
const mostBookedShown = 5;

/** The plans of those who are live, in pages of this size. */
const hostPlans = { searchType: 15, sportsId: 0 };
const plansPerPage = 50;

type Rooms = LoadedForUser<readonly LiveInfoModel[]>;

/** The channel 直播 of 首页. Each part of it loads by itself. */
export class NewsLiveController extends Controller {
  readonly banners = this.own(
    new Loaded<readonly ResourceConfigItem[]>(
      () => fetchResourceList(bannersId),
      () => this.notify(),
    ),
  );
  /** Of the banners, which wait for it. */
  readonly bannerAspect = this.own(
    new Loaded<number>(
      async () => ApiResponse.map(await fetchResourceList(layoutId), readBannerAspect),
      () => this.notify(),
    ),
  );
  readonly hotMatches = this.own(new Loaded<readonly HotMatchModel[]>(fetchHotMatches, () => this.notify()));
  /**
   * Reports to onAppointments instead of straight to notify, because the scroll controller must
   * know whether to hold its place before the view draws the new card.
   */
  readonly appointments = this.own(
    new LoadedForUser<readonly LiveInfoModel[]>(
      () => LiveApi.fetchBookedRooms(),
      () => this.onAppointments(),
    ),
  );
  readonly plans = this.own(
    new PlanFeed(
      (page) => fetchHotPlans(hostPlans, page, plansPerPage),
      () => this.notify(),
    ),
  );
  readonly scroll = new ScrollController();
  /**
   * A pull reloads the whole page, but loading more concerns the plans alone and goes to their own
   * refresher. Its footer is copied to this one in onInit.
   */
  readonly refresher = new PullRefreshController({
    onRefresh: () => this.load(),
    onLoadMore: () => this.plans.refresher.loadMore(),
  });
  /** Rooms begin and end, and matches go on, while one looks at them. */
  private readonly current = this.own(new KeptCurrent(() => this.reloadWhatIsLive()));
  /**
   * Kept apart from what is live, with a freshness of its own, so that a reload of rooms and
   * matches doesn't fetch banners and plans again.
   */
  private readonly currentPlans = this.own(
    new KeptCurrent(() => Promise.all([this.banners.load(), this.plans.reload()]), {
      isLive: false,
      freshMs: plansFreshMs,
    }),
  );

  roomTab = recommended;
  isExpanded = false;
  /** The room that he has booked here last: his appointments begin with it. */
  lastBooked = 0;
  /**
   * Filled by roomsOf, one loader for each type that has been read; onClose disposes of them.
   */
  private readonly roomsByTab = new Map<number, Rooms>();
  /**
   * Whether appointments were already known before the present news of them. load() sets it back,
   * and onAppointments reads it before writing it.
   */
  private knowsAppointments = false;

  get roomTabs(): readonly (typeof recommended)[] {
    const showsRecord = Container.find(ShowRuleService).flag(ShowRuleKey.expertRecords);
    return showsRecord ? [recommended, byRecord, byHeat] : [recommended, byHeat];
  }

  /**
   * Not a plain read: the first one for a tab creates its loader.
   */
  get rooms(): Rooms {
    return this.roomsOf(this.roomTab.type);
  }

  /** Those that the user has booked, a few. */
  get shownAppointments(): readonly LiveInfoModel[] {
    return (this.appointments.data ?? []).slice(0, mostBookedShown);
  }

  get shownHotMatches(): readonly HotMatchModel[] {
    return (this.hotMatches.data ?? []).filter(isAheadOrInPlay);
  }

  override onInit(): void {
    this.own(bookedRooms.changes.on((ids) => this.onBookings(ids)));
    this.own(AppEventBus.on(EventBusMsgType.liveListRefreshNeeded, () => this.reloadWhatIsLive()));
    this.own(disposable(Container.find(ShowRuleService).subscribe("", () => this.onShowRules())));
    // The plans page by themselves, so the list's footer has to follow theirs.
    this.own(this.plans.refresher.changes.on(() => this.refresher.setFooter(this.plans.refresher.footer)));
    // What was fetched last time is set before load() starts, so banners and their height can be
    // drawn while the requests run. Either may be missing, and then its loader is left as it is.
    const [banners, layout] = [bannersId, layoutId].map(lastResourceList);
    if (banners) this.banners.setData(banners);
    if (layout) this.bannerAspect.setData(readBannerAspect(layout));
    void this.load();
  }

  /**
   * The loaders from roomsOf aren't handed to own() as the fields above are, so they are disposed
   * of here.
   */
  override onClose(): void {
    for (const rooms of this.roomsByTab.values()) rooms.dispose();
  }

  setSeen(isSeen: boolean): void {
    this.current.setSeen(isSeen);
    this.currentPlans.setSeen(isSeen);
  }

  /**
   * The tab has to be set first, for the rooms getter picks the loader by it. isExpanded is left
   * alone, so an unfolded grid stays unfolded.
   */
  selectRoomTab(tab: typeof recommended): void {
    this.roomTab = tab;
    void this.rooms.load();
    this.notify();
  }

  toggleExpanded(): void {
    this.isExpanded = !this.isExpanded;
    this.notify();
  }

  /**
   * An id of 0 opens nothing. A match with at least one room opens on its live tab, one with an
   * empty roomList on its data tab.
   */
  async openHotMatch({ id, roomList }: HotMatchModel): Promise<void> {
    if (id === 0) return;
    const channelId = roomList.length > 0 ? MatchTabId.live : MatchTabId.data;
    await openFootballMatch({ id, sportsId: 1, channelId });
  }

  /**
   * knowsAppointments is cleared before the requests go out, so the answer may push the rooms
   * down: the user has asked for it. The banners' aspect isn't part of the returned promise, so a
   * pull doesn't wait for it.
   */
  private load(): Promise<unknown> {
    this.knowsAppointments = false;
    void this.bannerAspect.load();
    return Promise.all([this.banners.refresh(), this.plans.refresh(), this.reloadWhatIsLive()]);
  }

  /**
   * Of the room lists, just the one of the chosen tab is asked for; another is loaded when
   * selectRoomTab turns to it.
   */
  private reloadWhatIsLive(): Promise<unknown> {
    return Promise.all([this.rooms.refresh(), this.hotMatches.refresh(), this.appointments.refresh()]);
  }

  private roomsOf(type: number): Rooms {
    const known = this.roomsByTab.get(type);
    if (known) return known;
    const fetch = () => LiveApi.fetchRoomList({ type });
    // The callback refers to the constant being assigned, so it must not run before the
    // constructor has returned.
    const rooms: Rooms = this.forSameViews(() => new LoadedForUser(fetch, () => this.onRooms(rooms)));
    this.roomsByTab.set(type, rooms);
    return rooms;
  }

  /** A room that is listed here comes first at once; for others the backend is asked. */
  private onBookings(changed: readonly number[]): void {
    // The ids tell what changed, not in which direction; bookedRooms already holds the new state.
    // For [1, 6], both cancelled, booked is empty, no room is missing, and the code goes on to the
    // removal below.
    const booked = changed.filter((id) => bookedRooms.has(id, false));
    const rooms = (this.rooms.data ?? []).filter(({ liveId }) => booked.includes(liveId));
    // Fewer rooms found than booked means that one isn't in this tab's list and there is nothing
    // to show for it. An empty list of changes names no room at all, so that asks the backend,
    // too.
    if (changed.length === 0 || rooms.length < booked.length) return void this.appointments.load();
    // After a cancellation rooms is empty and the old id stays, which keeps the key of the strip
    // in the view unchanged.
    this.lastBooked = rooms[0]?.liveId ?? this.lastBooked;
    this.knowsAppointments = true; // at least this one
    // Filtering by changed, not by booked, removes cancelled rooms and also keeps a newly booked
    // one from standing twice. With 1 to 5 known and 6 booked, the result is 6, 1, 2, 3, 4, 5.
    this.appointments.change(
      (known) => [...rooms, ...known.filter(({ liveId }) => !changed.includes(liveId))],
      this.appointments.data ?? [],
    );
  }

  /** Their card moves the rooms below it only when he opens or refreshes the page: later he may be about to tap one. */
  private onAppointments(): void {
    // The order of these two lines matters. The first answer after load() still finds false and
    // may move the page; a later one finds true and, if the page is seen, the rooms hold their
    // place.
    this.scroll.holdsAtTop = this.knowsAppointments && this.current.isSeen;
    this.knowsAppointments = this.appointments.data !== null;
    this.notify();
  }

  private onRooms({ isCurrent, data }: Rooms): void {
    // While the data isn't current, the mark keeps its last value. The check also covers the
    // assertion on data.
    if (isCurrent) LiveMark.set(data!.some(({ status }) => status === onAir));
    this.notify();
  }

  /** A tab that has gone leaves its user with the first. */
  private onShowRules(): void {
    // If 战绩 is chosen and its flag goes off, roomTabs no longer contains it and 推荐 is selected.
    // Otherwise a notify is enough, as the row of tabs may have changed.
    if (!this.roomTabs.includes(this.roomTab)) this.selectRoomTab(recommended);
    else this.notify();
  }
}
