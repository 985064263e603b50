import { differenceInMilliseconds, startOfTomorrow } from "date-fns";
import { Controller } from "../../kit/controller.ts";
import { Emitter } from "../../kit/emitter.ts";
import { AppState } from "../../platform/app_state.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { type MatchFilter, MatchFilterMenuType } from "./filter/filter_modes.ts";
import type { MatchChannelController } from "./match_channel_controller.ts";
import type { MatchChannelModel, MatchDayItem } from "./match_channels.ts";

const { all, one, custom, lotteryCustom } = MatchFilterMenuType;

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
    if (this.channel.days) this.renewAtMidnight();
  }

  /** When another day has begun the days move on. The day on the screen stays there if `keepsDay`, else it is today. */
  renewDays({ keepsDay = false } = {}): void {
    const days = this.channel.days?.() ?? [];
    if (days[0]?.dateId === this.days[0]?.dateId) return;
    const shown = keepsDay ? this.shownDay : undefined;
    const index = days.findIndex(({ dateId }) => dateId === shown);
    this.days = days;
    this.tabs = new TabController(days.length, index < 0 ? indexOfToday(days) : index);
    this.onDayChanged();
    this.notify("match_main_sub_channel");
  }

  /** The days may have moved on since this one was offered; one that is gone changes nothing. */
  showDay({ dateId }: MatchDayItem): void {
    this.tabs.select(this.days.findIndex((day) => day.dateId === dateId));
  }

  private renewAtMidnight(): void {
    this.after(differenceInMilliseconds(startOfTomorrow(), new Date()), () => {
      if (AppState.current === "resumed") this.renewDays({ keepsDay: true }); // who comes back later finds today
      this.renewAtMidnight();
    });
  }

  /** Leagues that were picked for one day say nothing about another. At midnight a day only moves to another place. */
  onDayChanged(): void {
    const { mode } = this.filter;
    const picksLeagues = mode === custom || mode === lotteryCustom;
    if (picksLeagues && this.shownDay !== this.filteredDay) this.applyFilter({ mode: all });
  }

  /** Applies a choice of the floating filter. It goes back to the former one when that can't be done. */
  async applyFilterMode(mode: MatchFilterMenuType): Promise<void> {
    this.filterMode = mode;
    this.notify("match_filter_floating");
    const filter = await this.choices.run(async (): Promise<MatchFilter> => {
      if (mode !== one) return { mode };
      const leagues = await showLoadingWhile(this.parent.loadLeagues());
      return leagues ? { mode, leagues } : this.filter;
    });
    if (filter) this.applyFilter(filter);
  }

  applyFilter(filter: MatchFilter): void {
    this.choices.cancel();
    this.filter = filter;
    this.filteredDay = this.shownDay;
    this.filterMode = filter.mode;
    this.notify("match_filter_floating");
    this.filterChanges.emit();
  }
}

const indexOfToday = (days: readonly MatchDayItem[]): number =>
  days.findIndex(({ weekLabel }) => weekLabel === "今天");
