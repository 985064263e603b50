import { Controller } from "../../kit/controller.ts";
import { Emitter } from "../../kit/emitter.ts";
import { AppState } from "../../platform/app_state.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { type MatchFilter, MatchFilterMenuType } from "./filter/filter_modes.ts";
import type { MatchChannelController } from "./match_channel_controller.ts";
import type { MatchChannelModel, MatchDayItem } from "./match_channels.ts";

const { all, one, custom, lotteryCustom } = MatchFilterMenuType;

const lookMs = 60_000;
/** Who was away from the app for longer begins anew. */
const longestBreakMs = 3_600_000;

/** One channel of a sport: its days, if it has any, and the filter of all its lists. */
export class MatchSubChannelController extends Controller<
  "match_filter_floating" | "match_main_sub_channel"
> {
  days: readonly MatchDayItem[] = [];
  tabs = new TabController(0);
  filter: MatchFilter;
  /** What the user has chosen; the filter follows as soon as it can. */
  filterMode: MatchFilterMenuType;
  readonly filterChanges = new Emitter();

  private readonly choices = this.latest();
  /** The day on the screen when the filter was chosen. */
  private filteredDay?: string;
  /** When the user was last seen in the app. */
  private seenAt = 0;
  /** The first of the days when he last began at today. */
  private begunWith?: string;

  constructor(
    readonly parent: MatchChannelController,
    private readonly atFirst: MatchChannelModel,
  ) {
    super();
    this.filterMode = atFirst.filterMode;
    this.filter = { mode: atFirst.filterMode };
  }

  /** The editors may change its leagues while it is open. */
  get channel(): MatchChannelModel {
    return this.parent.channels.find(({ id }) => id === this.atFirst.id) ?? this.atFirst;
  }

  get sport() {
    return this.parent.sport;
  }

  private get shownDay(): string | undefined {
    return this.days[this.tabs.index]?.dateId;
  }

  override onInit(): void {
    this.renewDays();
    // A timer for midnight would be late: it stands still while the phone sleeps.
    if (this.channel.days) this.every(lookMs, () => AppState.current === "resumed" && this.renewDays());
  }

  /**
   * When another day has begun the days move on. The one on the screen stays as long as the user is there; who comes back
   * later finds today.
   */
  renewDays(): void {
    const days = this.channel.days?.() ?? [];
    const first = days[0]?.dateId;
    const hasComeBack = Date.now() - this.seenAt > longestBreakMs;
    this.seenAt = Date.now();
    const beginsAnew = hasComeBack && first !== this.begunWith;
    if (!beginsAnew && first === this.days[0]?.dateId) return;
    const index = beginsAnew ? -1 : days.findIndex(({ dateId }) => dateId === this.shownDay);
    if (index < 0) this.begunWith = first;
    this.days = days;
    this.tabs = new TabController(days.length, index < 0 ? indexOfToday(days) : index);
    this.onDayChanged();
    this.notify("match_main_sub_channel");
  }

  /** The days may have moved on since this one was offered; one that is gone changes nothing. */
  showDay({ dateId }: MatchDayItem): void {
    this.tabs.select(this.days.findIndex((day) => day.dateId === dateId));
  }

  /** Leagues that were picked for one day say nothing about another. At midnight a day only moves to another place. */
  onDayChanged(): void {
    const { mode } = this.filter;
    const picksLeagues = mode === custom || mode === lotteryCustom;
    if (picksLeagues && this.shownDay !== this.filteredDay) this.applyFilter({ mode: all });
  }

  /** Applies a choice of the floating filter. It goes back to the former one when that can't be done, or when the user does. */
  async applyFilterMode(mode: MatchFilterMenuType): Promise<void> {
    this.filterMode = mode;
    this.notify("match_filter_floating");
    const filter = await this.choices.run(async (): Promise<MatchFilter> => {
      if (mode !== one) return { mode };
      const leagues = await showLoadingWhile(this.parent.loadLeagues(), () => this.keepFilter());
      return leagues ? { mode, leagues } : this.filter;
    });
    if (filter) this.applyFilter(filter);
  }

  applyFilter(filter: MatchFilter): void {
    this.filter = filter;
    this.filteredDay = this.shownDay;
    this.keepFilter();
    this.filterChanges.emit();
  }

  /** A choice that still waits counts no longer. */
  private keepFilter(): void {
    this.choices.cancel();
    this.filterMode = this.filter.mode;
    this.notify("match_filter_floating");
  }
}

const indexOfToday = (days: readonly MatchDayItem[]): number =>
  days.findIndex(({ weekLabel }) => weekLabel === "今天");
