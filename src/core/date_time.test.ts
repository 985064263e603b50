import { addDays, addMonths, endOfYear, format, set, startOfDay } from "date-fns";
import { expect, test } from "vitest";
import { tryParseDateTime } from "./date_time.ts";

/** The clocks of North America leave it out: summer begins. */
const leftOut = tryParseDateTime("2027-03-14 02:45:10.250")!;

test("date-fns reckons by China's clocks, wherever the phone is", () => {
  const dates = [
    leftOut,
    startOfDay(leftOut),
    addDays(leftOut, 1),
    addMonths(leftOut, -1),
    endOfYear(leftOut),
    set(leftOut, { hours: 1, minutes: 30 }),
  ];
  expect(dates.map((date) => format(date, "yyyy-MM-dd HH:mm:ss.SSS EEE xxx"))).toEqual([
    "2027-03-14 02:45:10.250 Sun +08:00",
    "2027-03-14 00:00:00.000 Sun +08:00",
    "2027-03-15 02:45:10.250 Mon +08:00",
    "2027-02-14 02:45:10.250 Sun +08:00",
    "2027-12-31 23:59:59.999 Fri +08:00",
    "2027-03-14 01:30:10.250 Sun +08:00",
  ]);
});

const questions = Object.getOwnPropertyNames(Date.prototype).filter((name) => name.startsWith("getUTC"));

test.each(questions)("what a clock of UTC answers to %s, China's answers to its twin", (name) => {
  const ask = (date: Date, question: string) =>
    (date as unknown as Record<string, () => number>)[question]!();
  const clock = new Date("2027-03-14T02:45:10.250Z");
  expect(ask(leftOut, name.replace("UTC", ""))).toBe(ask(clock, name));
});
