import { basketballLeagues, type Team } from "./leagues.ts";
import type { Match } from "./match.ts";

export interface TableRow {
  team: Team;
  played: number;
  won: number;
  drawn: number;
  lost: number;
  scored: number;
  conceded: number;
  points: number;
  /** Won or lost matches in a row up to now; below 0 for lost ones. */
  streak: number;
}

/**
 * The table after some matches, in their order. Three points for a victory, one for a draw; in basketball the share of
 * victories counts. With `ground` it holds only what each team has reached at home, or away.
 */
export function tableOf(
  teams: readonly Team[],
  matches: readonly Match[],
  ground?: "home" | "away",
): TableRow[] {
  const rows = new Map<Team, TableRow>();
  for (const team of teams) {
    rows.set(team, {
      ...{ team, played: 0, won: 0, drawn: 0, lost: 0 },
      ...{ scored: 0, conceded: 0, points: 0, streak: 0 },
    });
  }
  for (const { home, away, course, calledOff } of matches) {
    if (calledOff) continue;
    const { final } = course;
    if (ground !== "away") count(rows.get(home), final.home, final.away);
    if (ground !== "home") count(rows.get(away), final.away, final.home);
  }
  const isBasketball = teams.some(({ league }) => basketballLeagues.includes(league));
  const success = ({ won, played, points }: TableRow) => (isBasketball ? won / Math.max(1, played) : points);
  return [...rows.values()].sort(
    (a, b) =>
      success(b) - success(a) ||
      b.scored - b.conceded - (a.scored - a.conceded) ||
      b.scored - a.scored ||
      a.team.rank - b.team.rank,
  );
}

function count(row: TableRow | undefined, scored: number, conceded: number): void {
  if (!row) return;
  const margin = Math.sign(scored - conceded);
  row.played++;
  row.scored += scored;
  row.conceded += conceded;
  row.won += Number(margin > 0);
  row.drawn += Number(margin === 0);
  row.lost += Number(margin < 0);
  row.points += [0, 1, 3][margin + 1]!;
  row.streak = margin === Math.sign(row.streak) ? row.streak + margin : margin;
}

/** A row of a football table as the protocol writes it. */
export const footballRowMembers = ({ team, ...row }: TableRow, index: number) => ({
  rank: index + 1,
  teamId: team.id,
  teamName: team.name,
  totalCount: row.played,
  winCount: row.won,
  drawCount: row.drawn,
  loseCount: row.lost,
  getScore: row.scored,
  loseScore: row.conceded,
  goalDifference: row.scored - row.conceded,
  integral: row.points,
});
