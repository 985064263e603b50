import { parseIntOrZero } from "../../../core/json/schema.ts";
import type { TechnicStatModel } from "./football_live_models.ts";

/** The home team's part of a statistic, from 0 to 1; even when neither team has anything. */
export function homeShareOf({ homeData, guestData }: TechnicStatModel): number {
  const home = parseIntOrZero(homeData);
  const sum = home + parseIntOrZero(guestData);
  return sum === 0 ? 0.5 : home / sum;
}

/** Without what has no value, and what neither team has done. */
export const comparableStats = (stats: readonly TechnicStatModel[]): TechnicStatModel[] =>
  stats.filter(
    ({ homeData, guestData }) =>
      homeData !== "-" && guestData !== "-" && !(homeData === "0" && guestData === "0"),
  );
