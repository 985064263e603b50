import type { ListedMatch } from "../match_models.ts";
import type { MatchSport } from "../match_sports.ts";

/** The ways to leave matches out of a list. Each sport has its lottery: 竞足 and 竞篮. */
export const MatchFilterMenuType = {
  all: "all",
  /** Leagues of the first level. */
  one: "one",
  lottery: "lottery",
  /** Matches with plans of experts. */
  plan: "plan",
  // Leagues that the user has picked: all their matches, or those with a lottery number.
  custom: "custom",
  lotteryCustom: "lotteryCustom",
} as const;
export type MatchFilterMenuType = (typeof MatchFilterMenuType)[keyof typeof MatchFilterMenuType];

/** What a channel leaves out. The league filter page answers with one. */
export interface MatchFilter {
  mode: MatchFilterMenuType;
  /** The ids of the leagues that `one`, `custom` and `lotteryCustom` let through. */
  leagues?: ReadonlySet<number>;
}

/** The matches that the filter lets through. */
export function filterMatches(
  sport: MatchSport,
  matches: readonly ListedMatch[],
  { mode, leagues }: MatchFilter,
): readonly ListedMatch[] {
  const isInLottery = (match: ListedMatch) => sport.lotteryNumber(match) !== "";
  const isOfLeague = ({ leagueId }: ListedMatch) => leagues?.has(leagueId) ?? true;
  switch (mode) {
    case "all":
      return matches;
    case "plan":
      return matches.filter(({ planCnt }) => planCnt > 0);
    case "lottery":
      return matches.filter(isInLottery);
    case "one":
    case "custom":
      return matches.filter(isOfLeague);
    case "lotteryCustom":
      return matches.filter((match) => isInLottery(match) && isOfLeague(match));
  }
}
