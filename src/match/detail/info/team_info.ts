import { MatchSportsType } from "../../../core/match_sports_type.ts";
import type { SideFacts } from "../match_facts.ts";
import type { MatchInfoModel } from "./match_info_models.ts";

/** What is written about one team of the match. */
export interface TeamInfo {
  side: SideFacts;
  favourable: string[];
  unfavourable: string[];
  injuries: InjuryLine[];
  news: string[];
  /** That it is expected to reach; empty when nobody has said. */
  score: string;
}

interface InjuryLine {
  player: string;
  position: string;
  performance: string;
  status: string;
}

export const splitInfoLines = (text: string): string[] =>
  text.split(/[\f\r\n\t\v]+/).filter((line) => line.trim() !== "");

/** Lines such as "张三 后卫 出场12次 (右后卫) 伤缺"; others are left out. */
export const splitInjuryLines = (text: string): InjuryLine[] =>
  splitInfoLines(text.replace(/[,()]/g, "")).flatMap((line) => {
    const parts = line.split(" ");
    if (parts.length !== 5) return [];
    const [player, position, performance, detail, status] = parts as [string, string, string, string, string];
    return [{ player, position: `${position}(${detail})`, performance, status }];
  });

/** Both teams as the head of the match shows them, from left to right. */
export function teamsOf(
  info: MatchInfoModel,
  sport: MatchSportsType,
  [left, right]: readonly [SideFacts, SideFacts],
): [TeamInfo, TeamInfo] {
  const home = (side: SideFacts): TeamInfo => ({
    side,
    favourable: splitInfoLines(info.homeFavourable),
    unfavourable: splitInfoLines(info.homeUnFavourable),
    injuries: splitInjuryLines(info.homeInjury),
    news: splitInfoLines(info.homeNews),
    score: info.homeScore,
  });
  const guest = (side: SideFacts): TeamInfo => ({
    side,
    favourable: splitInfoLines(info.guestFavourable),
    unfavourable: splitInfoLines(info.guestUnFavourable),
    injuries: splitInjuryLines(info.guestInjury),
    news: splitInfoLines(info.guestNews),
    score: info.guestScore,
  });
  return sport === MatchSportsType.basketball ? [guest(left), home(right)] : [home(left), guest(right)];
}
