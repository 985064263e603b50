import { int, listOf, record, rowsOf, type Schema } from "../../core/json/schema.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { BasketballMatchSummaryModel, LeagueFilterGroups, MatchSummaryModel } from "./match_models.ts";

/** The lists of one sport. Days are written "yyyy-MM-dd". */
export type MatchLists<T extends { id: number }> = ReturnType<typeof matchLists<T>>;

function matchLists<T extends { id: number }>(base: string, match: Schema<T>) {
  const model = rowsOf(match, ({ id }) => id);
  // Only a day that the user has chosen says why it can't be shown.
  const load = (path: string, data: object, showToast = false): Promise<ApiResponse<T[]>> =>
    AppNetwork.post(`${base}/${path}`, { model, data, showToast, encrypted: false });
  return {
    /** The matches that the user follows; nobody signed in follows none. */
    focus: async (): Promise<ApiResponse<T[]>> =>
      Session.userId === "" ? ApiResponse.of([]) : load("matchFocus", { id: Session.userId }),
    all: () => load("matchAll", {}),
    live: () => load("matchIng", {}),
    /** A channel that the editors put together; several ids are joined by ",". */
    custom: (id: string) => load("matchCustom", { id }),
    schedule: (day: string) => load("matchSchedule", { id: day }, true),
    results: (day: string) => load("matchResult", { id: day }, true),
  };
}

export const FootballMatches = matchLists("/match/app-fb-do", MatchSummaryModel);
export const BasketballMatches = matchLists("/basketball/app-bb-do", BasketballMatchSummaryModel);

/** The hot leagues and those of the first level. */
export const fetchMatchLeagues = (sport: MatchSportsType) =>
  AppNetwork.post(
    sport === MatchSportsType.basketball
      ? "/basketball/app-basketball-match-do/leagues"
      : "/data/app-do/leagues",
    { model: LeagueFilterGroups, data: {}, encrypted: false },
  );

const MatchIds = record({ list: listOf(int) });

/** The ids of the matches that the user follows. */
export const fetchFollowedMatchIds = (type: MatchSportsType, userId: string) =>
  AppNetwork.post("/user/usr-do/matchFocusList", {
    model: MatchIds,
    data: { userId, type },
    encrypted: false,
  });

export const updateMatchFollow = (type: MatchSportsType, id: number, follows: boolean, userId: string) =>
  AppNetwork.post("/user/usr-do/matchFocusUpdate", {
    data: { addOrDel: follows ? 1 : 2, list: [id], type, userId },
    showToast: false,
  });
