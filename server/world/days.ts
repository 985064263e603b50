import { addDays, differenceInCalendarDays, format, set } from "date-fns";
import { zhCN } from "date-fns/locale";
import { ChinaDate, tryParseDateTime } from "../../src/core/date_time.ts";

// Days are counted, so that rounds of a league and ids of matches follow from them. They begin at China's midnight, wherever
// this machine is.
const dayZero = tryParseDateTime("2020-01-01")!;

export const dayOf = (time: number | Date): number => differenceInCalendarDays(new ChinaDate(time), dayZero);

export const dateOf = (day: number): ChinaDate => addDays(dayZero, day);

/** `clock` is an hour of that day, such as "19:35". */
export function timeOn(day: number, clock: string): number {
  const [hours, minutes] = clock.split(":").map(Number);
  return set(dateOf(day), { hours, minutes }).getTime();
}

/** A time as the protocol writes it, or in another pattern. */
export const timeText = (time: number | Date, pattern = "yyyy-MM-dd HH:mm:ss"): string =>
  format(new ChinaDate(time), pattern, { locale: zhCN });

/** From Sunday, 0, to Saturday: the first of all days was a Wednesday. */
export const weekdayOf = (day: number): number => (day + 3) % 7;
