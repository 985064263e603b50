import { type FootballStatus, isInPlay } from "../../../core/match_status.ts";
import type { ApiResponse } from "../../../core/net/api_response.ts";
import { Controller } from "../../../kit/controller.ts";
import { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { keysOfParts } from "../season_label.ts";
import {
  currentRoundIndex,
  firstOpenMatchIndex,
  leastRoomBelow,
  matchRowHeight,
  roundHeaderHeight,
  type ScheduledMatch,
  type SectionRange,
  sectionAt,
  sectionRanges,
} from "./schedule_scroll.ts";

export interface ScheduleShape<Round> {
  nameOf: (round: Round) => string;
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
  /** By which the rounds are known, wherever a newer list has them. */
  keys: readonly string[] = [];
  ranges: SectionRange[] = [];
  /** The match at the top of the list when it appears, by its place in its round; -1 when none is to come. */
  private opensAt: { round: string; match: number; height: number } | null = null;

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

  get names(): string[] {
    return this.rounds.map(this.shape.nameOf);
  }

  override onInit(): void {
    this.own(this.scroll.userScrolls.on(() => this.syncRoundFromScroll()));
    void this.loaded.load();
  }

  goToRound(index: number): void {
    const round = this.keys[index];
    if (round === undefined) return;
    this.selected = index;
    this.notify();
    this.scroll.toRow(round, this.gapAbove(0), { glides: true });
  }

  /** `pick` gives the place of the name that the user chooses. The rounds may come anew meanwhile. */
  async pickRound(pick: (names: string[]) => Promise<number | undefined>): Promise<void> {
    const { keys } = this;
    const chosen = await pick(this.names);
    if (chosen !== undefined) this.goToRound(this.keys.indexOf(keys[chosen]!));
  }

  /** When the list has appeared. */
  openAtNextMatch(): void {
    if (!this.opensAt) return;
    const { round, match, height } = this.opensAt;
    if (match < 0) this.openAtEnd(round, height);
    else this.scroll.toRow(round, this.gapAbove(match));
  }

  /** The last matches fill the page. `height` is that of the round and all below it. */
  private openAtEnd(round: string, height: number): void {
    const room = this.scroll.element!.clientHeight - height - leastRoomBelow;
    this.scroll.toRow(round, Math.max(this.gapAbove(0), room));
    this.syncRoundFromScroll();
  }

  /** How far below the upper edge of the list a round begins whose match, by its place, is the first in sight. */
  private gapAbove(match: number): number {
    return roundHeaderHeight - this.shape.headerHeight - match * matchRowHeight;
  }

  private syncRoundFromScroll(): void {
    const { scrollTop, scrollHeight, clientHeight } = this.scroll.element!;
    // There the last one is at the top, but for a part of a point.
    const isAtEnd = scrollTop + clientHeight > scrollHeight - 1;
    const index = isAtEnd ? this.ranges.length - 1 : sectionAt(this.ranges, scrollTop);
    if (index < 0 || index === this.selected) return;
    this.selected = index;
    this.notify();
  }

  private onLoaded(): void {
    const inView = this.keys[this.selected] ?? "";
    const matches = this.rounds.map(this.shape.matchesOf);
    this.keys = keysOfParts(this.names);
    this.ranges = sectionRanges(
      matches.map(({ length }) => length),
      this.shape.headerHeight,
    );
    if (!this.opensAt && matches.length > 0) {
      this.selected = currentRoundIndex(matches, Date.now());
      const match = firstOpenMatchIndex(matches[this.selected]!, Date.now());
      const height = this.ranges.at(-1)!.end - this.ranges[this.selected]!.start;
      this.opensAt = { round: this.keys[this.selected]!, match, height };
    } else {
      const place = this.keys.indexOf(inView);
      this.selected = place >= 0 ? place : Math.min(this.selected, Math.max(0, matches.length - 1));
    }
    this.notify();
  }
}

export function stateOf(statuses: typeof FootballStatus, status: number | null): ScheduledMatch["state"] {
  if (status === statuses.notStarted) return "ahead";
  return isInPlay(statuses, status ?? 0) ? "inPlay" : "over";
}
