import { tryParseDateTime } from "../../../core/date_time.ts";

/** In points. */
export const matchRowHeight = 50;
export const roundHeaderHeight = 30;
/** After the last match. */
export const leastRoomBelow = 10;

/** What the schedule has to know of a match to open at the right place. */
export interface ScheduledMatch {
  matchTime: string;
  state: "ahead" | "inPlay" | "over";
}

export interface SectionRange {
  start: number;
  end: number;
}

/** Where each section of a schedule begins and ends. Nothing is measured: the heights are fixed. */
export function sectionRanges(matchCounts: readonly number[], headerHeight: number): SectionRange[] {
  let end = 0;
  return matchCounts.map((count) => {
    const start = end;
    end += headerHeight + matchRowHeight * count;
    return { start, end };
  });
}

/** The section at the upper edge of the list; -1 below the last one. */
export const sectionAt = (ranges: readonly SectionRange[], offset: number): number =>
  ranges.findIndex(({ start, end }) => start <= offset && offset < end);

const isStillToCome = (matchTime: string, now: number): boolean =>
  Math.floor((tryParseDateTime(matchTime)?.getTime() ?? 0) / 1000) >= Math.floor(now / 1000);

/**
 * The first round that isn't over: one that has a match in play, or still has matches before it, up to its last. Else the
 * last round.
 */
export function currentRoundIndex(rounds: readonly (readonly ScheduledMatch[])[], now: number): number {
  const current = rounds.findIndex((matches) => {
    if (matches.some(({ state }) => state === "inPlay")) return true;
    const last = matches.at(-1);
    return last && matches.some(({ state }) => state === "ahead") && isStillToCome(last.matchTime, now);
  });
  return current < 0 ? Math.max(0, rounds.length - 1) : current;
}

/** The first match of a round that isn't over; -1 when there is none. */
export const firstOpenMatchIndex = (matches: readonly ScheduledMatch[], now: number): number =>
  matches.findIndex(
    ({ matchTime, state }) => state === "inPlay" || (state === "ahead" && isStillToCome(matchTime, now)),
  );
