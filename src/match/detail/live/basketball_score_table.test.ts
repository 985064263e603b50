/*
 * Pins which columns scoreColumns gives for a status and the overtime points, comparing the joined
 * titles so that their order counts too.
 */
import { expect, test } from "vitest";
import { BasketballQuarterScoresModel } from "../basketball_match_detail.ts";
import { scoreColumns } from "./basketball_score_table.tsx";

test.each([
  ["the first quarter has ended", 3, "0", "0", "Q1 总分"],
  ["the second has begun", 4, "0", "0", "Q1 Q2 总分"],
  ["over", 10, "0", "0", "Q1 Q2 Q3 Q4 总分"],
  ["over after an overtime", 10, "5", "3", "Q1 Q2 Q3 Q4 QT 总分"],
  ["only one team has points of an overtime", 10, "5", "0", "Q1 Q2 Q3 Q4 总分"],
])("%s", (_, statusId, awayOt, homeOt, columns) => {
  // Only the overtime scores are set, because scoreColumns reads no others.
  const scores = BasketballQuarterScoresModel.create({ awayOt, homeOt });
  expect(
    scoreColumns(scores, statusId)
      .map(({ title }) => title)
      .join(" "),
  ).toBe(columns);
});
