/*
 * Introduces a league from its format and its days: seasons are counted back from the one that
 * stepOn gives for a day, and the HTML text follows the groups, meetings and trees that formatOf
 * returns.
 */
import { formatOf } from "./formats.ts";
import { basketballLeagues, type League } from "./leagues.ts";
import { seasonName, stepOn } from "./season_days.ts";

const shownSeasons = 4;

/** The latest seasons of a league, called as fans call them and by the year in which they begin. */
export function seasonsOf(league: League, day: number): { name: string; season: number }[] {
  const { season: current } = stepOn(league, day);
  return Array.from({ length: shownSeasons }, (_, index) => current - index).map((season) => ({
    name: seasonName(league, season),
    season,
  }));
}

/** How the competition is played, as HTML. */
export function introductionOf(league: League): string {
  const { meetings, groups, trees } = formatOf(league);
  const { name, teams } = league;
  const lines = [`${name}共有${teams.length}支球队参加。`];
  if (groups.length > 2) lines.push(`小组赛分为${groups.length}个小组，每组前两名晋级淘汰赛。`);
  else if (meetings) {
    // A team meets each of the others `meetings` times: 20 teams meeting twice give 2 * 19 = 38.
    const count = meetings * (teams.length - 1);
    const length = basketballLeagues.includes(league) ? `每队${count}场` : `共${count}轮`;
    // The characters cover 1 to 6 meetings, 2 giving 双; a format with more needs a longer string.
    lines.push(`常规赛采用主客场${"单双三四五六"[meetings - 1]}循环赛制，${length}。`);
  }
  for (const { stage, rounds } of trees) {
    const kinds = { 1: "单场决胜", 2: "主客场两回合，按总比分决胜", 7: "七场四胜" };
    const texts = rounds.map((round) => `<li>${round.name}：${kinds[round.matches]}</li>`);
    lines.push(`<strong>${stage}</strong><ul>${texts.join("")}</ul>`);
  }
  return lines.map((line) => `<p>${line}</p>`).join("");
}
