import { pinyin } from "pinyin-pro";
import type { FilterLeague } from "./league_kinds.ts";

/** The leagues that stand under one letter of the index. */
export interface LeagueIndexGroup {
  tag: string;
  title: string;
  leagues: FilterLeague[];
}

const hotTag = "#";
const otherTag = "*";
const tags = [hotTag, ..."ABCDEFGHIJKLMNOPQRSTUVWXYZ", otherTag];
const titles: Record<string, string> = { [hotTag]: "热门赛事", [otherTag]: "其他" };

/** The hot leagues, then the others from A to Z by their pinyin, then those that begin with anything else. */
export function buildIndexGroups(leagues: readonly FilterLeague[]): LeagueIndexGroup[] {
  const groups = tags.map((tag): LeagueIndexGroup => ({ tag, title: titles[tag] ?? tag, leagues: [] }));
  for (const league of leagues) groups[tags.indexOf(tagOf(league))]!.leagues.push(league);
  return groups.filter((group) => group.leagues.length > 0);
}

function tagOf({ name, isHot }: FilterLeague): string {
  if (isHot) return hotTag;
  const [initial = ""] = pinyin(name.trim(), { pattern: "first", toneType: "none", type: "array" });
  return /^[a-z]$/i.test(initial) ? initial.toUpperCase() : otherTag;
}
