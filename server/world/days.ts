import { addDays, differenceInCalendarDays, format, set } from "date-fns";

// Days are counted, so that rounds of a league and ids of matches follow from them. They begin at the midnight of the
// phone that asks, whose time zone this process takes over.
const dayZero = () => new Date(2020, 0, 1);

export const dayOf = (time: number | Date): number => differenceInCalendarDays(time, dayZero());

export const dateOf = (day: number): Date => addDays(dayZero(), day);

/** `clock` is an hour of that day, such as "19:35". */
export function timeOn(day: number, clock: string): number {
  const [hours, minutes] = clock.split(":").map(Number);
  return set(dateOf(day), { hours, minutes }).getTime();
}

/** A time as the protocol writes it. */
export const timeText = (time: number | Date): string => format(time, "yyyy-MM-dd HH:mm:ss");

/** From Sunday, 0, to Saturday: the first of all days was a Wednesday. */
export const weekdayOf = (day: number): number => (day + 3) % 7;
