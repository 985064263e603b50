export type ClockDigits = [hours: string, minutes: string, seconds: string];

/** What is left in a count-down, with two digits each. */
export const clockDigits = (seconds: number) =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) =>
    String(Math.trunc(part)).padStart(2, "0"),
  ) as ClockDigits;
