/*
 * Builds the requests for the schedule, standings, bracket and ranking of one league season.
 * Football asks by the name of the season, basketball by its id. The basketball requests share one
 * helper, which skips the network when the league id is below 1 or the season id is empty. It then
 * answers with what the model makes of null, so callers handle an ordinary response either way.
 */
import { required } from "../../core/json/loose_values.ts";
import { emptyIfUnreadable, listOf, rowsOf, type Schema } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { BracketItemModel } from "../bracket/basketball_items.ts";
import { BasketballScheduleModel, ScheduleRoundModel } from "../schedule_models.ts";
import { BasketballRankModel } from "./basketball_models.ts";
import { CupStandingModel } from "./standing_models.ts";

export const fetchLeagueSchedule = (leagueId: number, season: string) =>
  AppNetwork.post("/data/app-do/schedule", {
    model: rowsOf(ScheduleRoundModel),
    data: { leagueId: String(leagueId), season },
    encrypted: false,
  });

/** The tables, groups and trees of a football season; a league without any may send an empty list in their place. */
export const fetchCupStanding = (leagueId: number, season: string) =>
  AppNetwork.post("/data/app-channel-do/cupStanding", {
    model: emptyIfUnreadable(CupStandingModel),
    data: { qxbLeagueId: String(leagueId), season },
    encrypted: false,
  });

/** A league without seasons has nothing to ask for. */
const basketballData = async <T>(
  name: string,
  model: Schema<T>,
  leagueId: number,
  seasonId: string,
): Promise<ApiResponse<T>> =>
  leagueId < 1 || seasonId === ""
    ? ApiResponse.of(model.fromJson(null))
    : AppNetwork.post(`/basketball/app-basketball-data-do/${name}`, {
        model: required(model),
        data: { leagueId, seasonId },
        encrypted: false,
      });

/**
 * `seasonId` comes from `seasonIdOf`, not from the season's name; the football request above takes
 * the name.
 */
export const fetchBasketballLeagueSchedule = (leagueId: number, seasonId: string) =>
  basketballData("schedule", BasketballScheduleModel, leagueId, seasonId);

/**
 * The model is a bare list here, while the schedule and the ranking each use a model of their own.
 */
export const fetchBasketballBracket = (leagueId: number, seasonId: string) =>
  basketballData("bracketTree", listOf(BracketItemModel), leagueId, seasonId);

export const fetchBasketballRank = (leagueId: number, seasonId: string) =>
  basketballData("rank", BasketballRankModel, leagueId, seasonId);
