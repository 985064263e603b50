/*
 * Checks the bracket from its rounds through the placement of its ties to the lines painted
 * between them. Small cups are made of ties that hold little more than team ids and a winner, then
 * passed through the same steps as a real tree: the model gives rounds, the layout places them for
 * a width, and the painter turns the placement into paths. The expectations concern order, bounds
 * and sides rather than exact coordinates, apart from one short path.
 */
import { expect, test } from "vitest";
import { ScheduleMatchModel } from "../schedule_models.ts";
import { centreOf, layoutBracket } from "./bracket_layout.ts";
import {
  displayRounds,
  KnockoutBracketModel,
  type KnockoutSlotModel,
  placeholderAt,
  thirdPlaceSlots,
} from "./bracket_model.ts";
import { buildConnectorPath, paintBracket } from "./bracket_painter.ts";

/** A tie between two teams by their ids, 0 for one that nobody knows. */
function tie(index: number, home: number, guest: number, winTeamId = 0, name = ""): KnockoutSlotModel {
  const nameOf = (id: number) => (id > 0 ? `球队${id}` : "待定");
  const match = ScheduleMatchModel.create({
    ...{ homeId: home, homeName: nameOf(home), guestId: guest, guestName: nameOf(guest) },
    status: winTeamId > 0 ? 7 : home + guest > 0 ? 1 : null,
  });
  return { ...placeholderAt(index), isPlaceholder: false, name, winTeamId, matches: [match] };
}

const cup = (roads: Partial<KnockoutBracketModel>) => KnockoutBracketModel.create(roads as object);
/**
 * Team ids run on from tie to tie: index 0 has teams 1 and 2, index 1 has 3 and 4.
 */
const ties = (count: number) =>
  Array.from({ length: count }, (_, index) => tie(index, 2 * index + 1, 2 * index + 2));

test("a tie of which nothing is known keeps its place, and a match for third place has none", () => {
  const model = cup({
    roadVs8: [tie(0, 1, 2), tie(1, 0, 0), tie(3, 7, 8)],
    roadVs4: [tie(0, 0, 0), tie(1, 0, 0)],
    roadVs: [tie(0, 1, 7, 0, "决赛"), tie(1, 2, 8, 0, "三四名决赛")],
  });
  const rounds = displayRounds(model).map(({ label, slots }) => [
    label,
    slots.map((slot) => !slot.isPlaceholder),
  ]);
  // Index 1 names no teams and index 2 is missing, yet both keep a place in the first round. The
  // semi-finals disappear because neither of them has a known team.
  expect(rounds).toEqual([
    ["1/4决赛", [true, false, false, true]],
    ["决赛", [true]],
  ]);
  expect(thirdPlaceSlots(model)).toHaveLength(1);
});

test.each([320, 375, 390, 430])("the ties of 32 teams stand side by side on %i points", (width) => {
  const model = cup({
    ...{ roadVs32: ties(16), roadVs16: ties(8), roadVs8: ties(4), roadVs4: ties(2), roadVs: ties(1) },
  });
  const { halves, final, height } = layoutBracket(displayRounds(model), width);
  // Each node must end before its right neighbour begins, or before the edge if it is the last;
  // 0.01 allows for rounding.
  for (const row of halves.flat()) {
    row.forEach((node, index) => {
      const next = row[index + 1];
      expect(node.left).toBeGreaterThanOrEqual(0);
      expect(node.left + node.metrics.width).toBeLessThanOrEqual((next?.left ?? width) + 0.01);
    });
  }
  // One node from each row, read from the top of the screen down. Rows of the lower half begin
  // with the earliest round, which lies at the bottom, so they are reversed.
  const tops = [...halves[0], [final!], ...[...halves[1]].reverse()].map(([node]) => node!);
  tops.slice(1).forEach((node, index) => {
    expect(node.top).toBeGreaterThan(tops[index]!.top + tops[index]!.metrics.height);
  });
  const last = tops.at(-1)!;
  expect(last.top + last.metrics.height).toBeCloseTo(height);
  expect(centreOf(final!)).toBeCloseTo(width / 2);
});

// Each case gives the winners of the first two ties, then the home and guest team of the tie they
// lead to. Where neither is over, the winner 0 must not be matched with the unknown guest 0, or
// the teams would be swapped.
test.each([
  ["the first was won by the guests", [1, 0], [3, 1], "crossed"],
  ["the second was won by the home team", [0, 3], [3, 1], "crossed"],
  ["both are over", [1, 3], [1, 3], "straight"],
  ["neither is over", [0, 0], [9, 0], "straight"],
  ["the first is over, the other team is open", [1, 0], [1, 0], "straight"],
])("a team stands below the tie that it came from: %s", (_, [first, second], [home, guest], expected) => {
  const model = cup({
    roadVs8: [tie(0, 1, 2, first), tie(1, 3, 4, second), tie(2, 5, 6), tie(3, 7, 8)],
    roadVs4: [tie(0, home!, guest!), tie(1, 0, 0)],
  });
  // Four ties split into two for each half, so the upper half holds the first two and the tie that
  // they lead to.
  const [upper] = layoutBracket(displayRounds(model), 375).halves;
  const [left, right] = upper[0]!.map(centreOf);
  const [node] = upper[1]!;
  expect([node!.teamAx, node!.teamBx]).toEqual(expected === "crossed" ? [right, left] : [left, right]);
});

test("red lines follow the teams that play in the next round", () => {
  const rounds = (winner: number, next: number) =>
    displayRounds(cup({ roadVs4: [tie(0, 1, 2, winner), tie(1, 3, 4)], roadVs: [tie(0, next, 0)] }));
  const paint = (winner: number, next: number) => paintBracket(layoutBracket(rounds(winner, next), 375));
  // Team 2 won and plays in the final, so its way is painted. If the final names team 1 instead,
  // or nobody has won, there is no winner's line.
  expect(paint(2, 2).winners).not.toBe("");
  expect(paint(2, 1).winners).toBe("");
  expect(paint(0, 0).winners).toBe("");
  // Only the first corner is marked as round: the line stops 4 points before (0, 20) and curves to
  // (4, 20), while the corner at (20, 20) stays sharp.
  expect(
    buildConnectorPath(
      [
        [0, 0],
        [0, 20],
        [20, 20],
        [20, 40],
      ],
      [true],
    ),
  ).toBe("M0 0L0 16Q0 20 4 20L20 20L20 40");
});
