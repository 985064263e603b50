import { type FootballStatus, isInPlay } from "../../../core/match_status.ts";
import type { ApiResponse } from "../../../core/net/api_response.ts";
import { Controller } from "../../../kit/controller.ts";
import { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import {
  currentRoundIndex,
  firstOpenMatchIndex,
  roundHeaderHeight,
  type ScheduledMatch,
  type SectionRange,
  sectionAt,
  sectionRanges,
} from "./schedule_scroll.ts";

export interface ScheduleShape<Round> {
  matchesOf: (round: Round) => readonly ScheduledMatch[];
  /** In points: of the header of each round, 0 when one header stands for all. */
  headerHeight: number;
}

/** The schedule of a season by rounds. It opens on the current round, with its next match at the top. */
export class ScheduleController<Round> extends Controller {
  readonly scroll = new ScrollController();
  readonly loaded: Loaded<Round[]>;
  /** The round that the user looks at, or the one he went to. */
  selected = 0;
  ranges: SectionRange[] = [];
  /** What the list shows first, once it is there. */
  opensAt = "";

  constructor(
    fetch: () => Promise<ApiResponse<Round[]>>,
    private readonly shape: ScheduleShape<Round>,
  ) {
    super();
    this.loaded = this.own(new Loaded(fetch, () => this.onLoaded()));
  }

  get rounds(): readonly Round[] {
    return this.loaded.data ?? [];
  }

  override onInit(): void {
    this.own(this.scroll.userScrolls.on(() => this.syncRoundFromScroll()));
    void this.loaded.load();
  }

  goToRound(index: number): void {
    this.selected = index;
    this.notify();
    this.scroll.toRow(roundKey(index), roundHeaderHeight - this.shape.headerHeight, { glides: true });
  }

  private syncRoundFromScroll(): void {
    const index = sectionAt(this.ranges, this.scroll.element?.scrollTop ?? 0);
    if (index < 0 || index === this.selected) return;
    this.selected = index;
    this.notify();
  }

  private onLoaded(): void {
    const matches = this.rounds.map(this.shape.matchesOf);
    this.ranges = sectionRanges(
      matches.map(({ length }) => length),
      this.shape.headerHeight,
    );
    if (this.opensAt === "" && matches.length > 0) {
      this.selected = currentRoundIndex(matches, Date.now());
      this.opensAt = matchKey(this.selected, firstOpenMatchIndex(matches[this.selected]!, Date.now()));
    }
    this.selected = Math.min(this.selected, Math.max(0, matches.length - 1));
    this.notify();
  }
}

/** How the scroll controller names what it moves to. */
export const roundKey = (round: number): string => `${round}`;
const matchKey = (round: number, match: number): string => `${round}/${match}`;

export function stateOf(statuses: typeof FootballStatus, status: number | null): ScheduledMatch["state"] {
  if (status === statuses.notStarted) return "ahead";
  return isInPlay(statuses, status ?? 0) ? "inPlay" : "over";
}
