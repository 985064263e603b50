/*
 * Checks how the matches of a tie become legs, totals, a winner, cell texts and the matches to
 * open. Ties are written as short texts, which match and tie turn into models. Each team is a
 * single character whose char code is its id, so an expected winner can be written as a name and
 * compared as a number.
 */
import { expect, test } from "vitest";
import { ScheduleMatchModel } from "../schedule_models.ts";
import { placeholderAt } from "./bracket_model.ts";
import { cellScores } from "./cell_scores.ts";
import { advancedTeam, paintRoad, roadColumns } from "./playoff_road.ts";
import { legsOf, matchesToOpen, totalsOf, winnerOfTie } from "./tie_legs.ts";

const statuses: Record<string, number> = { 完: 7, 未: 1, 上: 2, 腰斩: 10, 延期: 11 };

/** "A 1:0 B 完", with extra time and penalties as "1:1+1:0" and "1:1p4:3". */
function match(text: string, index = 0): ScheduleMatchModel {
  const [home, score, guest, status] = text.split(" ") as [string, string, string, string];
  // "1:1+0:0p4:3" splits into 1:1, 0:0 and 4:3. For "vs" nothing is left after the replacement, so
  // each part is empty and each score becomes null.
  const [, main, extra, penalties] = /^([\d:]*)(?:\+([\d:]+))?(?:p([\d:]+))?$/.exec(score.replace("vs", ""))!;
  const [home90, guest90] = pair(main);
  const [homeOt, guestOt] = pair(extra);
  const [homePk, guestPk] = pair(penalties);
  return ScheduleMatchModel.create({
    matchId: index + 1,
    status: statuses[status]!,
    ...{
      homeId: home.charCodeAt(0),
      homeName: `${home}队`,
      guestId: guest.charCodeAt(0),
      guestName: `${guest}队`,
    },
    ...{ homeScore90: home90, guestScore90: guest90 },
    ...{ homeScoreOt: homeOt, guestScoreOt: guestOt, homeScorePk: homePk, guestScorePk: guestPk },
  });
}

/**
 * The cast hides that a missing part gives two nulls; the models need null here, since 0 would
 * count as a score.
 */
const pair = (text = "") => (text === "" ? [null, null] : text.split(":").map(Number)) as [number, number];
/**
 * map hands match the index as well, so the ids run from 1. They must differ and be above 0, or
 * matchesToOpen would drop matches.
 */
const tie = (texts: string[], winTeamId = 0) => ({
  ...placeholderAt(0),
  matches: texts.map(match),
  winTeamId,
});

test.each([
  ["one match", ["甲 2:1 乙 完"], "甲"],
  ["the backend knows better", ["甲 2:1 乙 完"], "乙", "乙"],
  ["the backend is ahead of the match", ["甲 1:0 乙 上"], "", "甲"],
  ["the backend names a team that didn't play", ["甲 2:1 乙 完"], "甲", "丙"],
  ["extra time", ["甲 1:1+0:1 乙 完"], "乙"],
  ["penalties", ["甲 1:1+0:0p4:3 乙 完"], "甲"],
  ["only the first leg is over", ["甲 3:0 乙 完", "乙 vs 甲 未"], ""],
  ["the second leg is in play", ["甲 3:0 乙 完", "乙 1:0 甲 上"], ""],
  ["both legs", ["甲 1:0 乙 完", "乙 2:0 甲 完"], "乙"],
  ["both legs and penalties", ["甲 1:0 乙 完", "乙 1:0+0:0p4:5 甲 完"], "甲"],
  ["it was abandoned", ["甲 1:0 乙 腰斩"], ""],
  ["it was put off", ["甲 1:0 乙 延期"], ""],
])("who goes on: %s", (_, matches, winner, said = "") => {
  // charCodeAt gives NaN for an empty text, and || 0 makes that the 0 that stands for an open tie.
  const id = winnerOfTie(tie(matches, said.charCodeAt(0) || 0), false);
  expect(id).toBe(winner.charCodeAt(0) || 0);
});

// The scores alone put 甲 ahead by 3 to 2 with both legs over, yet neither the name nor the red
// line appears until winTeamId is set.
test("a play-off's winner is through once the backend says so", () => {
  const legs = ["甲 2:1 乙 完", "乙 1:1 甲 完"];
  const drawn = (slot: ReturnType<typeof tie>) => {
    const { winners } = paintRoad([[slot], []], roadColumns(1, 375), 375);
    return { through: advancedTeam(slot)?.name, hasRedLine: winners !== "" };
  };
  expect(drawn(tie(legs))).toEqual({ through: undefined, hasRedLine: false });
  expect(drawn(tie(legs, "甲".charCodeAt(0)))).toEqual({ through: "甲队", hasRedLine: true });
});

test("a series counts victories, a tie its goals with those of a shoot-out", () => {
  const series = legsOf(["甲 1:0 乙 完", "乙 5:0 甲 完", "甲 2:1 乙 完"].map(match));
  // By goals 乙 would lead 6 to 3; by victories 甲 leads 2 to 1.
  expect(totalsOf(series, true)).toEqual({ a: 2, b: 1, hasResult: true });
  const legs = legsOf(["甲 1:1 乙 完", "乙 1:1+0:0p4:5 甲 完"].map(match));
  // 甲 gets 1 from the first leg and 1+0+5 from the second, 乙 gets 1 and 1+0+4. The second leg has
  // its sides swapped, so 甲 reads the guest's scores.
  expect(totalsOf(legs, false)).toEqual({ a: 7, b: 6, hasResult: true });
  expect(legs.map(({ winner, atHome }) => [winner, atHome])).toEqual([
    [null, "a"],
    ["a", "b"],
  ]);
});

// The second leg of the second case is 3:0 for 乙 at home and reads 0-3, because the scores keep
// the sides of the first match.
test.each([
  [["甲 1:1+1:0 乙 完"], "1-1 加时1-0"],
  [["甲 2:1 乙 完", "乙 3:0 甲 完"], "2-1 0-3"],
  [["甲 vs 乙 未"], "VS"],
  [["甲 0:0 乙 上"], "0-0"],
  [["甲 vs 乙 延期"], "-"],
])("the tie %j reads %j", (matches, expected) => {
  const lines = cellScores(tie(matches), { isBestOf: false, showsExtra: true, isAOnLeft: true });
  expect(lines.map(({ label, scores = [] }) => `${label}${scores.join("-")}`).join(" ")).toBe(expected);
});

test("a tie leads to its matches once both teams are known", () => {
  const known = tie(["甲 1:0 乙 完", "乙 vs 甲 未"]);
  expect(matchesToOpen(known)).toHaveLength(2);
  const [first, second] = known.matches;
  const against = (guestName: string) =>
    matchesToOpen({ ...known, matches: [first!, { ...second!, guestName }] }).length;
  // One undecided name in the second leg closes the whole tie, not just that leg. Mainz05 shows
  // that digits in a name do not make it a placeholder.
  expect(["甲队/丙队", "A1", "Mainz05"].map(against)).toEqual([0, 0, 2]);
});
