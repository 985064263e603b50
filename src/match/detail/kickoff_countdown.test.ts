/*
 * Stops the clock at noon to try the edges: a full day left is still counted in days, one second
 * less in hours, minutes and seconds.
 */
import { expect, test, vi } from "vitest";
import { formatKickoffCountdown } from "./kickoff_countdown.ts";

test.each([
  ["2026-01-09 12:00:00", "2天"],
  ["2026-01-08 12:00:00", "1天"],
  ["2026-01-08 11:59:59", "23:59:59"],
  ["2026-01-07 12:59:05", "00:59:05"],
  ["2026-01-07 12:00:00", "00:00:00"],
  ["2026-01-06 12:00:00", "00:00:00"],
  ["soon", "00:00:00"],
])("until %s it is %s", (kickoff, text) => {
  vi.useFakeTimers({ now: new Date("2026-01-07T12:00:00+08:00") });
  expect(formatKickoffCountdown(kickoff)).toBe(text);
});
