import { parseIntOrZero } from "../core/json/schema.ts";
import { MatchSportsType } from "../core/match_sports_type.ts";
import { pageOpener } from "../core/navigation/page_opener.ts";

/** Tabs of a match's page with which others open it; codes of the protocol. */
export const MatchTabId = { live: 101, data: 104 } as const;

export interface MatchArguments {
  id: number;
  sportsId: MatchSportsType;
  /** The tab that is shown first, such as `MatchTabId.data`. */
  channelId?: number;
  /** The record of a list: with it the page stands before it has loaded anything. */
  row?: unknown;
}

const matchOpener = (sportsId: MatchSportsType, path: string) =>
  pageOpener<MatchArguments>(path, ({ id, channelId, row }) => ({
    id: parseIntOrZero(id),
    sportsId,
    channelId: parseIntOrZero(channelId) || undefined,
    row,
  }));

export const openFootballMatch = matchOpener(MatchSportsType.football, "/competition/competitiondetail");
export const openBasketballMatch = matchOpener(MatchSportsType.basketball, "/competition/basketballDetail");

export const openMatch = (match: MatchArguments) =>
  match.sportsId === MatchSportsType.basketball ? openBasketballMatch(match) : openFootballMatch(match);
