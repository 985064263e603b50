import { isSameDay, isThisYear, isToday, isTomorrow, isValid, lightFormat } from "date-fns";
import { tryParseDateTime } from "../../core/date_time.ts";
import { countdownUntil } from "./deadlines.ts";

/*
 * How the dates of the backend are written, such as that of a match at half past seven on the first of May:
 *
 *                              today         tomorrow      another day       unreadable
 *   formatDateWithToday        05-01 19:30 in whatever pattern               ""
 *     with { today: true }     今天 19:30     05-02 19:30   05-01 19:30       ""
 *   formatMatchTimeLabel       今天 19:30     05-02 19:30   05-01 19:30       the text itself
 *   formatDayLabel             今天19:30      明天19:30      05月01日19:30      ""
 *   formatDateTodayTomorrow    今天 19:30     明天 19:30     05月01日 19:30     ""
 *   formatDateLabel            05/01, or in another pattern                  --
 *   formatHourMinute           19:30                                         --:--
 *   formatChatTimestamp        19:30         05-02 19:30, of another year 2025-05-01 19:30       ""
 *   formatTimeSpan             2025-05-01 19:30 至 21:00, or 至 05-02 01:00  ""
 *   formatRelativeTime         3小时前, for what lies behind us               the text itself
 *   formatCountdownUntil       5:3:9后        30:0:0后…     2天后              00:00:00后
 *
 * `DateTextFormatter` writes a `Date`.
 */

type DateText = string | null | undefined;

const weekdays = ["周日", "周一", "周二", "周三", "周四", "周五", "周六"];

export const DateTextFormatter = {
  /** The date in a pattern such as "yyyy-MM-dd HH:mm"; empty when there is no date. */
  format: (date: Date | null, pattern: string): string =>
    date && isValid(date) ? lightFormat(date, pattern) : "",

  weekday: (date: Date | null): string => (date && weekdays[date.getDay()]) ?? "",

  weekdayOrToday: (date: Date | null): string =>
    date && isToday(date) ? "今天" : DateTextFormatter.weekday(date),

  monthDay: (date: Date | null): string => DateTextFormatter.format(date, "MM/dd"),
};

/** The date in a pattern. With `today`, a date of today reads "今天 HH:mm". Empty when unreadable. */
export function formatDateWithToday(text: DateText, pattern: string, { today = false } = {}): string {
  const date = tryParseDateTime(text);
  if (today && date && isToday(date)) return lightFormat(date, "今天 HH:mm");
  return DateTextFormatter.format(date, pattern);
}

export const formatDateLabel = (text: DateText, pattern = "MM/dd"): string =>
  formatDateWithToday(text, pattern) || "--";

export const formatHourMinute = (text: DateText): string => formatDateWithToday(text, "HH:mm") || "--:--";

/** "今天 HH:mm" or "MM-dd HH:mm"; a text that is no date stays as it is. */
export const formatMatchTimeLabel = (text: DateText): string =>
  formatDateWithToday(text, "MM-dd HH:mm", { today: true }) || text || "--:--";

/** "今天HH:mm", "明天HH:mm" or "MM月dd日HH:mm". */
export const formatDayLabel = (text: DateText): string => nearDayLabel(text, "HH:mm");

/** "今天 HH:mm", "明天 HH:mm" or "MM月dd日 HH:mm". */
export const formatDateTodayTomorrow = (text: DateText): string => nearDayLabel(text, " HH:mm");

function nearDayLabel(text: DateText, timePattern: string): string {
  const date = tryParseDateTime(text);
  if (!date) return "";
  const day = isToday(date) ? "今天" : isTomorrow(date) ? "明天" : "MM月dd日";
  return lightFormat(date, day + timePattern);
}

/** "HH:mm" for today, "MM-dd HH:mm" for this year, else the whole date. */
export function formatChatTimestamp(text: DateText): string {
  const date = tryParseDateTime(text);
  if (!date) return "";
  return lightFormat(date, isToday(date) ? "HH:mm" : isThisYear(date) ? "MM-dd HH:mm" : "yyyy-MM-dd HH:mm");
}

/** From one moment to another. A text that is no date stays out. */
export function formatTimeSpan(from: DateText, to: DateText): string {
  const [start, end] = [tryParseDateTime(from), tryParseDateTime(to)];
  if (!start && !end) return "";
  const endPattern = start && end && isSameDay(start, end) ? "HH:mm" : "MM-dd HH:mm";
  return `${DateTextFormatter.format(start, "yyyy-MM-dd HH:mm")} 至 ${DateTextFormatter.format(end, endPattern)}`;
}

const minuteSeconds = 60;
const hourSeconds = 60 * minuteSeconds;
const daySeconds = 24 * hourSeconds;

/** How long ago: "59秒前" to "7天前", then the date. Empty for now and the future; a text that is no date stays as it is. */
export function formatRelativeTime(text: DateText): string {
  const date = tryParseDateTime(text);
  if (!date) return text ?? "";
  const seconds = Math.trunc((Date.now() - date.getTime()) / 1000);
  if (seconds <= 0) return "";
  if (seconds < minuteSeconds) return `${seconds}秒前`;
  if (seconds < hourSeconds) return `${Math.trunc(seconds / minuteSeconds)}分钟前`;
  if (seconds < daySeconds) return `${Math.trunc(seconds / hourSeconds)}小时前`;
  if (seconds < 8 * daySeconds) return `${Math.trunc(seconds / daySeconds)}天前`;
  return lightFormat(date, isThisYear(date) ? "MM-dd" : "yyyy-MM-dd");
}

export interface CountdownText {
  /** The text won't change any more by waiting a second. */
  finished: boolean;
  text: string;
}

/** "1天后" from 25 whole hours on, else "5:3:9后"; "00:00:00后" when the time has come or can't be read. */
export function formatCountdownUntil(text: DateText): CountdownText {
  const { hours, minutes, seconds } = countdownUntil(text);
  if (hours + minutes + seconds === 0) return { finished: true, text: "00:00:00后" };
  if (hours > 24) return { finished: true, text: `${Math.trunc(hours / 24)}天后` };
  return { finished: false, text: `${hours}:${minutes}:${seconds}后` };
}
