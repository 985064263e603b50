import { parseIntOrZero } from "../core/json/schema.ts";
import { pageOpener } from "../core/navigation/page_opener.ts";

export interface MatchArguments {
  id: number;
  /** 1 is football, 2 basketball. */
  sportsId: 1 | 2;
  /** The tab that is shown first. */
  channelId?: number;
  /** The record of a list: with it the page stands before it has loaded anything. */
  row?: unknown;
}

const matchOpener = (sportsId: 1 | 2, path: string) =>
  pageOpener<MatchArguments>(path, ({ id, channelId, row }) => ({
    id: parseIntOrZero(id),
    sportsId,
    channelId: parseIntOrZero(channelId) || undefined,
    row,
  }));

export const openFootballMatch = matchOpener(1, "/competition/competitiondetail");
export const openBasketballMatch = matchOpener(2, "/competition/basketballDetail");

export const openMatch = (match: MatchArguments) =>
  match.sportsId === 2 ? openBasketballMatch(match) : openFootballMatch(match);
