import { formatOf } from "./formats.ts";
import type { League } from "./leagues.ts";

/** The seasons of the demo are short, so that they are counted and not named after years. */
export const seasonName = (season: number): string => `第${season + 1}赛季`;

export const seasonNamed = (name: string): number => Number(/\d+/.exec(name)?.[0] ?? 0) - 1;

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
