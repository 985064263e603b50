import { MatchSportsType } from "../../../core/match_sports_type.ts";
import type { ListedMatch } from "../match_models.ts";
import type { MatchFilter } from "./filter_modes.ts";

/** A league with those of its matches that the list has loaded. */
export interface FilterLeague {
  id: number;
  name: string;
  isHot: boolean;
  matches: readonly ListedMatch[];
}

/** A tab of the league filter. */
export interface LeagueKind {
  title: string;
  includes: (league: FilterLeague) => boolean;
  /** How the list is filtered when leagues are picked on this tab. */
  mode: MatchFilter["mode"];
  /** The mode alone says what belongs to the tab, also of leagues whose matches come later. */
  isWhole?: boolean;
}

type LotteryNumber = "jcMatchNo" | "dcMatchNo" | "sfcMatchNo" | "jcNo";

/** The leagues of which the lottery takes at least one match. */
const inLottery =
  (number: LotteryNumber) =>
  ({ matches }: FilterLeague) =>
    matches.some((match) => (match as Partial<Record<LotteryNumber, string>>)[number]);

const all: LeagueKind = { title: "全部", includes: () => true, mode: "custom", isWhole: true };

export const leagueKinds: Record<MatchSportsType, readonly LeagueKind[]> = {
  [MatchSportsType.football]: [
    all,
    { title: "竞足", includes: inLottery("jcMatchNo"), mode: "lotteryCustom", isWhole: true },
    { title: "单场", includes: inLottery("dcMatchNo"), mode: "custom" },
    { title: "十四场", includes: inLottery("sfcMatchNo"), mode: "custom" },
  ],
  [MatchSportsType.basketball]: [
    all,
    { title: "热门", includes: ({ isHot }) => isHot, mode: "custom" },
    { title: "竞篮", includes: inLottery("jcNo"), mode: "lotteryCustom", isWhole: true },
  ],
};

/** The leagues in the order in which the matches name them. */
export function leaguesOf(matches: readonly ListedMatch[], hotIds: ReadonlySet<number>): FilterLeague[] {
  const leagues = new Map<number, FilterLeague & { matches: ListedMatch[] }>();
  for (const match of matches) {
    const { leagueId: id, leagueName: name } = match;
    const league = leagues.get(id);
    if (league) league.matches.push(match);
    else leagues.set(id, { id, name, isHot: hotIds.has(id), matches: [match] });
  }
  return [...leagues.values()];
}
