/*
 * Checks how the text of a trend becomes pieces of points, with the sign of each lead turned.
 */
import { expect, test } from "vitest";
import { trendPieces } from "./trend_points.ts";

const pieces = (count: number, per: number, data: string) =>
  trendPieces({ count, per, data }).map((piece) => piece.map(({ x, y }) => [x, y]));

// In the gap case the first period lacks its second lead, so x = 2 has no point. The next period
// begins a new piece at 2 * 1 + 0 + 1 = 3.
test.each([
  [
    "the home team leads below",
    4,
    3,
    "[[3,-5,8]]",
    [
      [
        [0, 0],
        [1, -3],
        [2, 5],
        [3, -8],
      ],
    ],
  ],
  [
    "what is missing leaves a gap",
    2,
    2,
    "[[1],[0,2]]",
    [
      [
        [0, 0],
        [1, -1],
      ],
      [
        [3, 0],
        [4, -2],
      ],
    ],
  ],
  [
    "what is no number counts as 0",
    1,
    2,
    '[["x","4"]]',
    [
      [
        [0, 0],
        [1, 0],
        [2, -4],
      ],
    ],
  ],
  ["an unreadable text has no points", 4, 12, "{", [[[0, 0]]]],
])("%s", (_, count, per, data, expected) => {
  expect(pieces(count, per, data)).toEqual(expected);
});
