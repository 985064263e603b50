/*
 * Builds brackets from raw ties and compares the rounds that would be drawn, each written as its
 * label followed by the ids of its ties, with a dash for an empty place.
 */
import { expect, test } from "vitest";
import { buildBasketballBracket } from "./basketball_bracket_builder.ts";
import { BracketItemModel } from "./basketball_items.ts";
import { displayRounds } from "./bracket_model.ts";

const item = (vsId: number, members: Record<string, unknown>) =>
  BracketItemModel.fromJson({ vsId, ...members });

const shown = (items: BracketItemModel[]) =>
  displayRounds(buildBasketballBracket(items)).map(({ label, slots }) => [
    label,
    ...slots.map(({ vsId, isPlaceholder }) => (isPlaceholder ? "-" : vsId)),
  ]);

test("ties find their rounds and places by the ones that they lead to", () => {
  const items = [
    item(1, { number: 1, homeTeamId: "10", awayTeamId: 11, winTeamId: 11, parentVsIds: [5] }),
    item(2, { number: 2, homeTeamId: 20, awayTeamId: 21, parentVsIds: ["5"] }),
    item(3, { number: 4, homeTeamId: 30, awayTeamId: 31 }),
    // The winner of 1 stands second here, so that 1 is drawn on the right.
    item(5, { number: 1, homeTeamId: 20, awayTeamId: 11, parentVsIds: [7] }),
    item(6, { number: 2, homeTeamId: 30, awayTeamId: 0, childrenVsIds: [3], parentVsIds: [7] }),
    item(7, { number: 1, homeTeamId: 20 }),
    item(8, { stage: "季军赛", homeTeamId: 11, awayTeamId: 31 }),
  ];
  // Tie 6 has place 1, so its only child may stand at 2 or 3; number 4 is even, which gives 3 and
  // leaves 2 empty. Tie 2 would go right for its even number, but 1 is there already, so it moves
  // left.
  expect(shown(items)).toEqual([
    ["1/4决赛", 2, 1, "-", 3],
    ["半决赛", 5, 6],
    ["决赛", 7],
  ]);
});

test.each([
  ["nothing", []],
  ["only a match for third place", [item(1, { roundName: "铜牌赛", homeTeamId: 1 })]],
])("there is no tree of %s", (_, items) => expect(shown(items)).toEqual([]));

test("ties that name one another don't go round for ever", () => {
  const items = [
    item(1, { number: 1, homeTeamId: 1, parentVsIds: [2] }),
    item(2, { number: 1, homeTeamId: 2, parentVsIds: [1] }),
  ];
  // Neither tie is a root, so the builder must also start from ties that have a parent. Only their
  // presence is checked, not their rounds.
  expect(shown(items).flat()).toEqual(expect.arrayContaining([1, 2]));
});
