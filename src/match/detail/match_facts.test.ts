/*
 * Runs matchFacts on one head per row, for football and basketball, and compares the resulting
 * facts as a single string joined with bars. Football rows expect the home side on the left,
 * basketball rows the away side.
 */
import { expect, test } from "vitest";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { MatchBaseInfoModel, MatchHeadModel } from "../../live/room/match_head.ts";
import { matchFacts } from "./match_facts.ts";

const { football, basketball } = MatchSportsType;

/** What the head says: the state, the scores from left to right, that of the first half, and the notes. */
function said(sport: MatchSportsType, state: number, values: Partial<MatchHeadModel>) {
  const baseInfo = MatchBaseInfoModel.create({ status: state });
  // The state goes in twice because the football facts read it from baseInfo, the basketball facts
  // from statusId.
  const facts = matchFacts(sport, 1, MatchHeadModel.create({ baseInfo, statusId: state, ...values }));
  const [left, right] = facts.sides.map(({ score }) => score);
  // The minute hides the state text where there is one, and an empty half score keeps its bar:
  // that is why 2|1||加时1-0 has two in a row.
  return [facts.minute || facts.stateText, left, right, facts.halfScore, ...facts.notes].join("|");
}

const scores = { homeScore: "2", awayScore: "1" };
const halves = { homeHalfScore: "1", awayHalfScore: "0" };
/**
 * A line of "0" counts as no line, so of these two just 总203.5 reaches the notes.
 */
const lines = { matchPursueScore: "0", matchScore: "203.5" };

test.each<[string, MatchSportsType, number, Partial<MatchHeadModel>, string]>([
  ["second half", football, 4, { ...scores, ...halves, runningTime: "67'" }, "67|2|1|1 - 0"],
  ["half time", football, 3, { ...scores, runningTime: "45'" }, "中场|2|1|"],
  ["no minute", football, 2, scores, "上半场|2|1|"],
  ["extra time", football, 5, { ...scores, homeScoreOt: "1", awayScoreOt: "0" }, "加时|2|1||加时1-0"],
  ["penalties alone", football, 6, { ...scores, homeScorePk: "3", awayScorePk: "4" }, "点球|2|1||点球3-4"],
  ["cancelled", football, 8, { ...scores, ...halves }, "取消|||"],
  ["abandoned", football, 10, scores, "腰斩|2|1|"],
  [
    "third quarter",
    basketball,
    6,
    { ...scores, ...halves, remainingTime: "05:12" },
    "第三节 05:12|1|2|(0 - 1)",
  ],
  ["with a line", basketball, 10, { ...scores, ...lines }, "完场|1|2||总203.5"],
  ["postponed", basketball, 13, { ...scores, ...halves }, "延期|||"],
])("%s", (_, sport, state, values, expected) => {
  expect(said(sport, state, values)).toBe(expected);
});
