export type ClockDigits = [hours: string, minutes: string, seconds: string];

/** What is left in a count-down, with two digits each. */
export const clockDigits = (seconds: number) =>
  [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) =>
    String(Math.trunc(part)).padStart(2, "0"),
  ) as ClockDigits;

/** A place in a video, or how long it goes on: "01:05", from one hour on "01:02:05". */
export function playTime(seconds: number): string {
  const [hours, ...rest] = clockDigits(seconds);
  return (seconds < 3600 ? rest : [hours, ...rest]).join(":");
}
