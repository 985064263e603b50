const written = /^(\d{4}-\d\d-\d\d)(?:[ T](\d\d:\d\d(?::\d\d(?:\.\d+)?)?)(Z|[+-]\d\d:?\d\d)?)?$/;

/** China's clocks, by which the backend writes its times, are ahead of UTC by as much the whole year. */
const zone = "+08:00";
const aheadMs = 8 * 3_600_000;

/** What the methods for UTC take for a moment is what China's clocks show then. */
const clockOf = (date: Date): Date => new Date(date.getTime() + aheadMs);

/** A moment as China's clocks show it, wherever the phone is. What date-fns makes of one is one, too. */
export class ChinaDate extends Date {
  constructor(time: number | Date = Date.now()) {
    super(time);
  }

  override getDay(): number {
    return clockOf(this).getUTCDay();
  }

  override getTimezoneOffset(): number {
    return -aheadMs / 60_000;
  }
}

for (const part of ["FullYear", "Month", "Date", "Hours", "Minutes", "Seconds", "Milliseconds"] as const)
  Object.assign(ChinaDate.prototype, {
    [`get${part}`](this: Date) {
      return clockOf(this)[`getUTC${part}`]();
    },
    [`set${part}`](this: Date, ...values: [number]) {
      return this.setTime(clockOf(this)[`setUTC${part}`](...values) - aheadMs);
    },
  });

/**
 * The one reader of dates from the backend: "yyyy-MM-dd HH:mm:ss" and "yyyy-MM-dd" are China's time. "T" may stand for the
 * blank, a fraction and an offset are read. Null when the text says no date.
 */
export function tryParseDateTime(text: string | null | undefined): ChinaDate | null {
  const parts = written.exec(text?.trim() ?? "");
  if (!parts) return null;
  const [, day, time = "00:00", offset = zone] = parts;
  const date = new ChinaDate(Date.parse(`${day}T${time}${offset}`));
  return Number.isNaN(date.getTime()) ? null : date;
}
