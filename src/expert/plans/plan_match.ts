import { MatchSportsType } from "../../core/match_sports_type.ts";
import type { PlanMatchModel } from "./models/plan_models.ts";

interface MatchSide {
  name: string;
  logo: string;
  /** Null as long as nobody knows it. */
  score: number | null;
  /** Behind the name of a home team that stands second. */
  mark: string;
}

/** How a match is marked in a list of several sports; those that the app doesn't know have no mark. */
export const sportMarks: Record<number, string> = {
  [MatchSportsType.football]: "[足]",
  [MatchSportsType.basketball]: "[篮]",
};

/** Who plays, in the order in which one reads it: in basketball the guests come first. */
export function sidesOf(match: PlanMatchModel): readonly [MatchSide, MatchSide] {
  const isBasketball = match.sportsId === MatchSportsType.basketball;
  const home: MatchSide = {
    name: match.homeName,
    logo: match.homeLogo,
    score: isBasketball ? match.homeScore : match.homeScore90,
    mark: isBasketball ? "[主]" : "",
  };
  const guest: MatchSide = {
    name: match.guestName,
    logo: match.guestLogo,
    score: isBasketball ? match.guestScore : match.guestScore90,
    mark: "",
  };
  return isBasketball ? [guest, home] : [home, guest];
}

/** "红星 vs 蓝月" */
export function pairingOf(match: PlanMatchModel): string {
  const [first, second] = sidesOf(match);
  return `${first.name} vs ${second.name}${second.mark}`;
}
