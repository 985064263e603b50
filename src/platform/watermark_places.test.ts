/*
 * Pins the numbers of the text's look and of its grid, inside the limits and at them.
 */
import { expect, test } from "vitest";
import { watermarkLook, watermarkPlaces } from "./watermark_places.ts";

test("the watermark grows with the picture, within limits", () => {
  expect([100, 375, 750, 3_000].map(watermarkLook)).toMatchObject([
    { fontSize: 14, gap: 60 },
    { fontSize: 14, gap: 60 },
    { fontSize: 28, gap: 120 },
    { fontSize: 50, gap: 200 },
  ]);
});

test("it covers a picture, and stands once in each row of a narrow one", () => {
  const text = { width: 40, height: 20 };
  // With a gap of 60 the steps are 100 and 80, so texts begin at 0, 100 and 200 across, at 0 and
  // 80 down.
  expect(watermarkPlaces({ width: 201, height: 81 }, text)).toEqual([
    { x: 20, y: 10 },
    { x: 120, y: 10 },
    { x: 220, y: 10 },
    { x: 20, y: 90 },
    { x: 120, y: 90 },
    { x: 220, y: 90 },
  ]);
  expect(watermarkPlaces({ width: 30, height: 100 }, text)).toHaveLength(2);
});
