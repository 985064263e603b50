import { FootballStatus } from "../../core/match_status.ts";
import type { ScheduleMatchModel } from "../schedule_models.ts";
import { hasRealTeams } from "../team_names.ts";
import type { KnockoutSlotModel } from "./bracket_model.ts";

/** Team A is at home in the first match of a tie, whoever is in the others. */
export type TieTeam = "a" | "b";

export interface LegScore {
  main: number | null;
  extra: number | null;
  penalties: number | null;
}

/** One match of a tie, seen from its two teams. */
export interface TieLeg {
  match: ScheduleMatchModel;
  a: LegScore;
  b: LegScore;
  atHome: TieTeam;
  /** Only a match that was played to its end has one. */
  winner: TieTeam | null;
}

interface TieTotals {
  a: number;
  b: number;
  hasResult: boolean;
}

export const teamsOf = (match: ScheduleMatchModel) => [
  { id: match.homeId, name: match.homeName, logo: match.homeLogo },
  { id: match.guestId, name: match.guestName, logo: match.guestLogo },
];

export function legsOf(matches: readonly ScheduleMatchModel[]): TieLeg[] {
  const [first] = matches;
  return first ? matches.map((match) => legOf(match, first)) : [];
}

function legOf(match: ScheduleMatchModel, first: ScheduleMatchModel): TieLeg {
  const home: LegScore = { main: match.homeScore90, extra: match.homeScoreOt, penalties: match.homeScorePk };
  const guest: LegScore = {
    main: match.guestScore90,
    extra: match.guestScoreOt,
    penalties: match.guestScorePk,
  };
  const isSwapped = hasSwappedSides(match, first);
  const [a, b] = isSwapped ? [guest, home] : [home, guest];
  const leader = match.status === FootballStatus.finished ? leaderOf(a, b) : null;
  return { match, a, b, atHome: isSwapped ? "b" : "a", winner: leader };
}

function hasSwappedSides(match: ScheduleMatchModel, first: ScheduleMatchModel): boolean {
  if (first.homeId > 0 && first.guestId > 0) {
    if (match.homeId === first.guestId && match.guestId === first.homeId) return true;
    if (match.homeId === first.homeId && match.guestId === first.guestId) return false;
  }
  return match.homeName === first.guestName && match.guestName === first.homeName;
}

function leaderOf(a: LegScore, b: LegScore): TieTeam | null {
  if (a.main === null || b.main === null) return null;
  const margin = a.main + (a.extra ?? 0) - b.main - (b.extra ?? 0);
  const penalties = a.penalties === null || b.penalties === null ? 0 : a.penalties - b.penalties;
  const decisive = margin || penalties;
  return decisive === 0 ? null : decisive > 0 ? "a" : "b";
}

/** Victories of a series; of a tie all goals, those of a shoot-out among them. */
export function totalsOf(legs: readonly TieLeg[], isBestOf: boolean): TieTotals {
  const counted = legs.filter(({ a, b, winner }) =>
    isBestOf ? winner !== null : a.main !== null && b.main !== null,
  );
  const total = (team: TieTeam) =>
    counted.reduce((sum, leg) => {
      const { main, extra, penalties } = leg[team];
      return sum + (isBestOf ? Number(leg.winner === team) : main! + (extra ?? 0) + (penalties ?? 0));
    }, 0);
  return { a: total("a"), b: total("b"), hasResult: counted.length > 0 };
}

/** The id of the team that goes on, 0 while it is open: the backend's word, else the scores once all is played. */
export function winnerOfTie({ winTeamId, matches }: KnockoutSlotModel, isBestOf: boolean): number {
  const [first] = matches;
  if (!first || (first.status ?? 0) < FootballStatus.finished) return 0;
  if (winTeamId > 0 && [first.homeId, first.guestId].includes(winTeamId)) return winTeamId;
  if (matches.some(({ status }) => status !== FootballStatus.finished)) return 0;
  const { a, b } = totalsOf(legsOf(matches), isBestOf);
  return a === b ? 0 : a > b ? first.homeId : first.guestId;
}

/** The matches that a tap on a tie leads to; none while its teams are open. */
export function matchesToOpen({ matches }: KnockoutSlotModel): ScheduleMatchModel[] {
  const known = matches.filter(
    ({ matchId }, index) => matchId > 0 && matches.findIndex((match) => match.matchId === matchId) === index,
  );
  return known.every(hasRealTeams) ? known : [];
}
