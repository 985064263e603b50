import { FootballStatus } from "../../core/match_status.ts";
import type { KnockoutSlotModel } from "./bracket_model.ts";
import { type LegScore, legsOf } from "./tie_legs.ts";

/** A line between the two teams of a tie. */
export interface BracketCellModel {
  /** "加时", "点球", or what stands in place of a score. */
  label: string;
  /** For the team on the left and the one on the right; none in a line that is only a label. */
  scores?: readonly [left: number, right: number];
  isMain: boolean;
}

interface CellScoreOptions {
  isBestOf: boolean;
  /** With extra time and penalties, for which small cells have no room. */
  showsExtra: boolean;
  /** False when team A stands on the right. */
  isAOnLeft: boolean;
}

export function cellScores({ matches }: KnockoutSlotModel, options: CellScoreOptions): BracketCellModel[] {
  const { isBestOf, showsExtra, isAOnLeft } = options;
  const lines = legsOf(matches.slice(0, isBestOf ? 3 : 2)).flatMap(({ match, a, b }) => {
    // A series tells no state, only its score.
    const hasBegun = (match.status ?? 0) > FootballStatus.notStarted || (a.main ?? 0) + (b.main ?? 0) > 0;
    const line = (member: keyof LegScore, label: string): BracketCellModel[] => {
      const [left, right] = isAOnLeft ? [a[member], b[member]] : [b[member], a[member]];
      if (left === null || right === null || !hasBegun) return [];
      return [{ label, scores: [left, right], isMain: member === "main" }];
    };
    return [
      ...line("main", ""),
      ...(showsExtra ? [...line("extra", "加时"), ...line("penalties", "点球")] : []),
    ];
  });
  if (lines.length > 0) return lines;
  const isOver = (matches[0]?.status ?? 0) >= FootballStatus.finished;
  return [{ label: isOver ? "-" : "VS", isMain: true }];
}
