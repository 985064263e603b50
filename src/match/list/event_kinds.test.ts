/*
 * Looks up icon paths by event code; 4, a gap between known codes, gives an empty path.
 */
import { expect, test } from "vitest";
import { eventIconAsset } from "./event_kinds.ts";

test("kinds that mean the same share their icon, an unknown kind has none", () => {
  expect(eventIconAsset(59)).toBe("assets/images/match/event/match_event_point.png");
  expect(eventIconAsset(60)).toBe(eventIconAsset(13));
  expect([4, 0, -1].map(eventIconAsset)).toEqual(["", "", ""]);
});
