/*
 * Checks how written text is cut into items and injuries, and that each text stays with its own
 * team when the two sides change places for basketball.
 */
import { expect, test } from "vitest";
import type { SideFacts } from "../match_facts.ts";
import { MatchInfoModel } from "./match_info_models.ts";
import { splitInfoLines, splitInjuryLines, teamsOf } from "./team_info.ts";

const side = (name: string): SideFacts => ({ name, logo: "", label: "", score: "" });

test("each line is an item; an injury needs all five of its parts", () => {
  expect(splitInfoLines("\n一\r\n\n二 三\t四\n")).toEqual(["一", "二 三", "四"]);
  // The second line has three parts and the third has six, since its double space leaves an empty
  // one; both are dropped.
  expect(
    splitInjuryLines("甲 后卫 出场12次 (右后卫) 伤缺,\n乙 后卫 伤缺\n丙  后卫 出场1次 替补 伤缺"),
  ).toEqual([{ player: "甲", position: "后卫(右后卫)", performance: "出场12次", status: "伤缺" }]);
});

test("what is written stands with its team, wherever the sport shows it", () => {
  // The score comes in as a number and is read as the text "98".
  const info = MatchInfoModel.fromJson({ homeFavourable: "主", guestFavourable: "客", guestScore: 98 });
  const shown = (sport: 1 | 2) =>
    teamsOf(info, sport, [side("left"), side("right")]).map(({ side, favourable, score }) => [
      side.name,
      ...favourable,
      score,
    ]);
  expect(shown(1)).toEqual([
    ["left", "主", ""],
    ["right", "客", "98"],
  ]);
  expect(shown(2)).toEqual([
    ["left", "客", "98"],
    ["right", "主", ""],
  ]);
});
