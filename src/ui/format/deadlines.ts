import { tryParseDateTime } from "../../core/date_time.ts";

/** For deadlines, where a day without a time of day counts as unreadable. */
function tryParseMoment(text: string | null | undefined): Date | null {
  return text?.includes(":") ? tryParseDateTime(text) : null;
}

const wholeSeconds = (date: Date): number => Math.floor(date.getTime() / 1000);

/** Whether the second of `text` has gone by. An unreadable text says no. */
export function isPast(text: string | null | undefined): boolean {
  const moment = tryParseMoment(text);
  return moment !== null && wholeSeconds(moment) < wholeSeconds(new Date());
}

/** Whether `text` lies before now. An unreadable text says yes. */
export function isPastOrUnreadable(text: string | null | undefined): boolean {
  const moment = tryParseMoment(text);
  return moment === null || moment.getTime() < Date.now();
}

export interface CountdownParts {
  /** Not limited to 24. */
  hours: number;
  minutes: number;
  seconds: number;
}

/** The time left until `text`; all 0 when it has passed or can't be read. */
export function countdownUntil(text: string | null | undefined): CountdownParts {
  const end = tryParseMoment(text)?.getTime() ?? 0;
  const left = Math.max(0, Math.floor((end - Date.now()) / 1000));
  return { hours: Math.floor(left / 3600), minutes: Math.floor(left / 60) % 60, seconds: left % 60 };
}
