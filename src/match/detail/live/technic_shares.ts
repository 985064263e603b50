import { parseIntOrZero } from "../../../core/json/schema.ts";
import type { TechnicStatModel } from "./football_live_models.ts";

/** The home team's part of a statistic, from 0 to 1; even when neither team has anything. */
export function homeShareOf({ homeData, guestData }: TechnicStatModel): number {
  const home = parseIntOrZero(homeData);
  const sum = home + parseIntOrZero(guestData);
  return sum === 0 ? 0.5 : home / sum;
}

const hasValue = (data: string) => data !== "-" && data !== "0";

/**
 * What a group of statistics shows: not what has no value, nor what neither team has done. A group without anything that
 * both teams have done isn't shown.
 */
export const comparableStats = (group: readonly TechnicStatModel[]): TechnicStatModel[] =>
  group.some(({ homeData, guestData }) => hasValue(homeData) && hasValue(guestData))
    ? group.filter(
        ({ homeData, guestData }) =>
          homeData !== "-" && guestData !== "-" && (hasValue(homeData) || hasValue(guestData)),
      )
    : [];
