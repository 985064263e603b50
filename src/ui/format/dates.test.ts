import { beforeEach, describe, expect, test, vi } from "vitest";
import { tryParseDateTime } from "../../core/date_time.ts";
import {
  DateTextFormatter,
  formatCountdownUntil,
  formatDateLabel,
  formatDateTodayTomorrow,
  formatDateWithToday,
  formatDayLabel,
  formatHourMinute,
  formatMatchTimeLabel,
  formatRelativeTime,
  formatTimeSpan,
} from "./date_text.ts";
import { countdownUntil, isPast, isPastOrUnreadable } from "./deadlines.ts";

const at = (now: string) => vi.setSystemTime(tryParseDateTime(now)!);

beforeEach(() => {
  vi.useFakeTimers();
  at("2025-12-31 23:30:00");
});

test.each([
  ["2025-05-01 19:30:05", new Date("2025-05-01T19:30:05+08:00")],
  ["2025-05-01", new Date("2025-05-01T00:00+08:00")],
  [" 2025-05-01T19:30 ", new Date("2025-05-01T19:30+08:00")],
  ["2025-05-01T19:30:05.123456", new Date("2025-05-01T19:30:05.123+08:00")],
  ["2025-05-01 19:30:05Z", new Date(Date.UTC(2025, 4, 1, 19, 30, 5))],
  ["2025-05-01T19:30:05+0800", new Date(Date.UTC(2025, 4, 1, 11, 30, 5))],
  ["2025/05/01 19:30:05", null],
  ["2025-13-01", null],
  ["2025-05-01 25:00:00", null],
  ["1714560000", null],
  ["abc", null],
  ["", null],
  [null, null],
])("reads %s", (text, date) => {
  expect(tryParseDateTime(text)).toEqual(date);
});

describe("around midnight and the new year", () => {
  test.each([
    ["2025-12-31 09:05:00", "今天09:05", "今天 09:05", "今天 09:05"],
    ["2026-01-01 00:00:00", "明天00:00", "明天 00:00", "01-01 00:00"],
    ["2026-01-02 00:00:00", "01月02日00:00", "01月02日 00:00", "01-02 00:00"],
    ["2025-12-30 23:59:59", "12月30日23:59", "12月30日 23:59", "12-30 23:59"],
    ["abc", "", "", "abc"],
    ["", "", "", "--:--"],
  ])("%s", (text, day, spaced, match) => {
    expect([formatDayLabel(text), formatDateTodayTomorrow(text), formatMatchTimeLabel(text)]).toEqual([
      day,
      spaced,
      match,
    ]);
  });
});

test("a span of time names the day of its end only when it is another one", () => {
  const start = "2026-05-01 19:30:00";
  expect(formatTimeSpan(start, "2026-05-01 21:00:00")).toBe("2026-05-01 19:30 至 21:00");
  expect(formatTimeSpan(start, "2026-05-02 01:00:00")).toBe("2026-05-01 19:30 至 05-02 01:00");
  expect(formatTimeSpan("", "soon")).toBe("");
});

test("writes dates in a pattern", () => {
  const evening = "2025-12-31 19:05:00";
  expect(formatDateWithToday(evening, "MM-dd HH:mm")).toBe("12-31 19:05");
  expect(formatDateWithToday(evening, "yy/MM/dd", { today: true })).toBe("今天 19:05");
  expect(formatDateWithToday("2025-12-30", "yy/MM/dd", { today: true })).toBe("25/12/30");
  expect([formatDateLabel(evening), formatDateLabel(evening, "MM-dd"), formatDateLabel("abc")]).toEqual([
    "12/31",
    "12-31",
    "--",
  ]);
  expect([formatHourMinute(evening), formatHourMinute("")]).toEqual(["19:05", "--:--"]);
  const days = ["2025-12-29", "2025-12-30", "2025-12-31"].map((day) =>
    DateTextFormatter.weekdayOrToday(tryParseDateTime(day)),
  );
  expect(days).toEqual(["周一", "周二", "今天"]);
});

test.each([
  ["2025-12-31 23:30:00", ""],
  ["2026-01-01 00:00:00", ""],
  ["2025-12-31 23:29:01", "59秒前"],
  ["2025-12-31 23:29:00", "1分钟前"],
  ["2025-12-31 22:30:01", "59分钟前"],
  ["2025-12-30 23:30:01", "23小时前"],
  ["2025-12-30 23:30:00", "1天前"],
  ["2025-12-23 23:30:01", "7天前"],
  ["2025-12-23 23:30:00", "12-23"],
  ["2024-12-31 23:30:00", "2024-12-31"],
  ["刚刚", "刚刚"],
])("says how long ago %s was: %s", (text, label) => {
  expect(formatRelativeTime(text)).toBe(label);
});

test.each([
  ["2025-12-31 23:31:30", [0, 1, 30], { finished: false, text: "0:1:30后" }],
  ["2026-01-01 23:40:00", [24, 10, 0], { finished: false, text: "24:10:0后" }],
  ["2026-01-02 00:30:00", [25, 0, 0], { finished: true, text: "1天后" }],
  ["2026-01-02 23:30:00", [48, 0, 0], { finished: true, text: "2天后" }],
  ["2025-12-31 23:30:00", [0, 0, 0], { finished: true, text: "00:00:00后" }],
  ["2026/01/02 00:30:00", [0, 0, 0], { finished: true, text: "00:00:00后" }],
])("counts down to %s", (text, [hours, minutes, seconds], label) => {
  expect(countdownUntil(text)).toEqual({ hours, minutes, seconds });
  expect(formatCountdownUntil(text)).toEqual(label);
});

test("an unreadable time has passed for the one question and not for the other", () => {
  vi.advanceTimersByTime(500);
  const times = ["2025-12-31 23:29:59", "2025-12-31 23:30:00", "2025-12-31 23:31:00", "2026-02-01", ""];
  expect(times.map(isPast)).toEqual([true, false, false, false, false]);
  expect(times.map(isPastOrUnreadable)).toEqual([true, true, false, true, true]);
});
