import { isSameMonth, isThisYear, isToday, lightFormat } from "date-fns";
import { ChinaDate, tryParseDateTime } from "../../core/date_time.ts";

/** Counted in seconds, a time stays below it for thirty thousand years; in milliseconds it was reached in 2001. */
const firstMilliseconds = 1e12;

/** When a message was sent: the backend writes a date, seconds or milliseconds. */
export function chatTimeOf(createTime: string): ChinaDate | null {
  if (!/^\d+$/.test(createTime)) return tryParseDateTime(createTime);
  const count = Number(createTime);
  if (count === 0) return null;
  return new ChinaDate(count < firstMilliseconds ? count * 1_000 : count);
}

/**
 * Between messages: "09:05", "昨天 09:05", "03-07 09:05" or "2023-03-07 09:05". On the first of a month the day before has
 * its date, which tells that it belongs to another one.
 */
export function chatMessageTimeLabel(time: number): string {
  const [date, now] = [new ChinaDate(time), new ChinaDate()];
  if (isToday(date)) return lightFormat(date, "HH:mm");
  if (isSameMonth(date, now) && now.getDate() - date.getDate() === 1) return lightFormat(date, "昨天 HH:mm");
  return lightFormat(date, isThisYear(date) ? "MM-dd HH:mm" : "yyyy-MM-dd HH:mm");
}
