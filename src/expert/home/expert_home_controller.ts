import { fetchAppointmentRooms } from "../../account/follow/appointments.ts";
import { ExpertFollows } from "../../account/follow/follows.ts";
import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { type ApiResponse, isOutcomeOpen } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { type Disposable, disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage, Toasts } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { openServiceChat } from "../../pages/chat_pages.ts";
import type { ExpertArguments } from "../../pages/expert_pages.ts";
import { openLiveRoom } from "../../pages/live_pages.ts";
import { steadyNow } from "../../platform/steady_clock.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import { noTabs, openKey, tabsWith } from "../../ui/tabs/keyed_tabs.ts";
import { BoughtContent } from "../plans/bought_content.ts";
import { plansFreshMs } from "../plans/plan_feed.ts";
import { fetchExpertProfile, fetchHasVideos } from "./expert_home_api.ts";
import type { ExpertHomeInfoModel } from "./expert_home_models.ts";
import {
  ExpertHomeTab,
  type ExpertHomeTabEntry,
  firstLabel,
  labelKey,
  labelsOf,
  type PlaceInHome,
  tabsOf,
} from "./expert_home_tabs.ts";

/** The page has just loaded when it comes into sight for the first time. */
const freshMs = 1_000;

/** A list in one of the tabs. */
interface HomeList {
  place: PlaceInHome;
  refresh: () => Promise<boolean>;
}

/** The home of an expert: who it is, and which tabs there are. What stands in a tab is loaded by the tab. */
export class ExpertHomeController extends Controller {
  readonly loaded = this.own(
    new LoadedForUser(
      () => this.fetchProfile(),
      () => this.showTabs(),
    ),
  );
  private readonly hasVideos = this.own(new Loaded(fetchHasVideos, () => this.onVideosKnown()));
  /** Live rooms that are announced. */
  readonly rooms = this.own(
    new LoadedForUser(
      () => fetchAppointmentRooms(this.args.expertId),
      () => this.notify(),
    ),
  );
  tabs = noTabs();
  labelTabs = noTabs();
  /** One pull refreshes who the expert is, and the list below. */
  readonly refresher = new PullRefreshController({ onRefresh: () => this.refresh() });
  /** Who comes back may have bought something, and find the expert on air. */
  readonly current = this.own(new KeptCurrent(() => this.reload(), { isLive: false, freshMs }));
  /** What stands in the lists is another for this user now. */
  readonly reloads = new Emitter();
  private readonly lists = new Set<HomeList>();
  private hasBought = false;
  private listsLoadedAt = steadyNow();

  constructor(readonly args: ExpertArguments) {
    super();
  }

  get profile(): ExpertHomeInfoModel | null {
    return this.loaded.data;
  }

  /** What there is of the expert, tab by tab. */
  get offers(): ExpertHomeTabEntry[] {
    return this.profile ? tabsOf(this.profile, this.hasVideos.data ?? false) : [];
  }

  isOpen({ tab, label }: PlaceInHome): boolean {
    return openKey(this.tabs) === tab && (!label || openKey(this.labelTabs) === labelKey(label));
  }

  override onInit(): void {
    const { expertId } = this.args;
    PageTrailService.recordPage(PageType.expertHome, expertId);
    this.own(Session.changes.on(() => this.reloads.emit()));
    this.own(AppEventBus.on(EventBusMsgType.liveListRefreshNeeded, () => this.reload()));
    this.own(
      BoughtContent.purchases.on(() => {
        this.hasBought = true;
      }),
    );
    void this.loaded.load();
    void this.rooms.load();
  }

  override onClose(): void {
    PageTrailService.leave(PageType.expertHome, this.args.expertId);
  }

  startOver(): void {
    this.loaded.startOver();
    void this.rooms.load();
  }

  /** The lists come anew only after a while, or a purchase, which may show in any of them. */
  reload(): void {
    void this.loaded.load();
    void this.rooms.load();
    if (!this.hasBought && steadyNow() - this.listsLoadedAt < plansFreshMs) return;
    this.hasBought = false;
    this.listsLoadedAt = steadyNow();
    this.reloads.emit();
  }

  addList(list: HomeList): Disposable {
    this.lists.add(list);
    return disposable(() => this.lists.delete(list));
  }

  private refresh(): Promise<boolean[]> {
    const open = [...this.lists].filter(({ place }) => this.isOpen(place));
    return Promise.all([this.loaded, this.rooms, ...open].map((part) => part.refresh()));
  }

  async toggleFollow(): Promise<void> {
    const follows = !ExpertFollows.has(this.args.expertId, this.profile?.isFocus ?? 0);
    if (await ExpertFollows.set(this.args.expertId, follows))
      showToastMessage(follows ? "关注成功" : "取消关注成功", "top"); // clear of the question about news
  }

  openPrivateChat(): void {
    const { profile } = this;
    if (!profile) return;
    void openServiceChat({
      serviceId: profile.csServiceId,
      pageTitle: profile.userName,
      from: "expertHome",
      sourceData: profile.userName,
    });
  }

  /** Without a given room the user chooses, if the expert is live in several. */
  openLive(roomId?: number): void {
    const liveId = roomId ?? this.profile?.room?.roomId;
    if (!liveId) return;
    const { expertId } = this.args;
    void openLiveRoom({ liveId, expertId, mayChoose: roomId === undefined });
  }

  private async fetchProfile(): Promise<ApiResponse<ExpertHomeInfoModel | null>> {
    const isUnasked = Unasked.isRunning;
    const knowing = this.hasVideos.data === null && this.hasVideos.load(); // nobody waits for one after the other
    const reply = await fetchExpertProfile(this.args.expertId);
    // Here the backend may say why in its message alone.
    const isUntold = !reply.success && reply.tip === "" && !isOutcomeOpen(reply);
    if (isUntold && !isUnasked) Toasts.showReason(reply.message);
    if (reply.data?.isVideo === 1) await knowing;
    return reply;
  }

  /** They may come after the rest: a link to them still leads there, unless the user has gone elsewhere. */
  private onVideosKnown(): void {
    const areWanted = this.args.index === ExpertHomeTab.videos && this.tabs.controller.index === 0;
    if (this.hasVideos.data && areWanted) this.tabs = noTabs();
    this.showTabs();
  }

  private showTabs(): void {
    const { profile, args } = this;
    if (profile) {
      const types = this.offers.map(({ type }) => type);
      const labels = labelsOf(profile);
      const first = firstLabel(labels, args);
      this.tabs = tabsWith(types, this.tabs, args.index);
      this.labelTabs = tabsWith(labels.map(labelKey), this.labelTabs, first && labelKey(first));
    }
    this.notify();
  }
}
