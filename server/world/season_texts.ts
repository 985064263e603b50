import type { Calendar } from "./calendar.ts";
import { dateOf } from "./days.ts";
import { formatOf } from "./formats.ts";
import type { League } from "./leagues.ts";
import type { Course } from "./match.ts";

/** Their seasons begin and end with the year; those of the others begin in summer. */
const withinYear = "中超 日职联 韩K联 巴甲 100城杯 洲际杯".split(" ");

const shownSeasons = 4;

function seasonName({ name }: League, date: Date): string {
  const year = date.getFullYear();
  if (withinYear.includes(name)) return String(year);
  const first = date.getMonth() < 6 ? year - 1 : year;
  return `${first}-${String(first + 1).slice(-2)}`;
}

/**
 * The latest seasons of a league, with their numbers. The demo plays several in a year, which all have its name: the last
 * of them is shown.
 */
export function seasonsOf<C extends Course>(calendar: Calendar<C>, league: League, day: number) {
  const seasons = new Map<string, number>();
  const current = calendar.seasonOn(league, day);
  for (let season = current; season >= 0 && seasons.size < shownSeasons; season--) {
    const name = seasonName(league, dateOf(Math.min(day, calendar.middleOf(league, season))));
    if (!seasons.has(name)) seasons.set(name, season);
  }
  return [...seasons].map(([name, season]) => ({ name, season }));
}

/** How the competition is played, as HTML. */
export function introductionOf(league: League): string {
  const { steps, groups, trees } = formatOf(league);
  const { name, teams } = league;
  const lines = [`${name}共有${teams.length}支球队参加。`];
  if (groups.length > 2) lines.push(`小组赛分为${groups.length}个小组，每组前两名晋级淘汰赛。`);
  else if (groups.length > 0) {
    const rounds = trees.length > 0 ? 2 * (teams.length - 1) : steps;
    lines.push(`常规赛采用主客场双循环赛制，共${rounds}轮。`);
  }
  for (const { stage, rounds } of trees) {
    const kinds = { 1: "单场决胜", 2: "主客场两回合，按总比分决胜", 7: "七场四胜" };
    const texts = rounds.map((round) => `<li>${round.name}：${kinds[round.matches]}</li>`);
    lines.push(`<strong>${stage}</strong><ul>${texts.join("")}</ul>`);
  }
  return lines.map((line) => `<p>${line}</p>`).join("");
}
