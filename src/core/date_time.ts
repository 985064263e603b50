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
