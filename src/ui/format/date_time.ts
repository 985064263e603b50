const written = /^(\d{4}-\d\d-\d\d)(?:[ T](\d\d:\d\d(?::\d\d(?:\.\d+)?)?)(Z|[+-]\d\d:?\d\d)?)?$/;

/**
 * The one reader of dates from the backend: "yyyy-MM-dd HH:mm:ss" and "yyyy-MM-dd" are local time. "T" may stand for the
 * blank, a fraction and an offset are read. Null when the text says no date.
 */
export function tryParseDateTime(text: string | null | undefined): Date | null {
  const parts = written.exec(text?.trim() ?? "");
  if (!parts) return null;
  const [, day, time = "00:00", offset = ""] = parts;
  const date = new Date(`${day}T${time}${offset}`);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** For deadlines, where a day without a time of day counts as unreadable. */
function tryParseMoment(text: string | null | undefined): Date | null {
  return text?.includes(":") ? tryParseDateTime(text) : null;
}

const wholeSeconds = (date: Date): number => Math.floor(date.getTime() / 1000);

/** Whether the second of `text` has gone by. An unreadable text says no. */
export function isPastDateTime(text: string | null | undefined): boolean {
  const moment = tryParseMoment(text);
  return moment !== null && wholeSeconds(moment) < wholeSeconds(new Date());
}

/** Whether `text` lies before now. An unreadable text says yes. */
export function isDateTimePast(text: string | null | undefined): boolean {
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
