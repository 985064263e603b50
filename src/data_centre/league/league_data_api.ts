import { listOf, type Schema } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { BracketItemModel } from "../bracket/basketball_items.ts";
import { BasketballRankModel } from "./basketball_models.ts";
import { BasketballScheduleModel, ScheduleRoundModel } from "./schedule_models.ts";
import { CupStandingModel } from "./standing_models.ts";

export const fetchLeagueSchedule = (leagueId: number, season: string) =>
  AppNetwork.post("/data/app-do/schedule", {
    model: listOf(ScheduleRoundModel),
    data: { leagueId: String(leagueId), season },
    encrypted: false,
  });

/** The tables, groups and trees of a football season. */
export const fetchCupStanding = (leagueId: number, season: string) =>
  AppNetwork.post("/data/app-channel-do/cupStanding", {
    model: CupStandingModel,
    data: { qxbLeagueId: String(leagueId), season },
    encrypted: false,
  });

const basketballData = <T>(name: string, model: Schema<T>, leagueId: number, seasonId: string) =>
  AppNetwork.post(`/basketball/app-basketball-data-do/${name}`, {
    model,
    data: { leagueId, seasonId },
    encrypted: false,
  });

/** What a league without seasons has: its `seasonId` is empty, and there is nothing to ask for. */
const nothing = ApiResponse.of([]);

export const fetchBasketballLeagueSchedule = async (leagueId: number, seasonId: string) =>
  seasonId === "" ? nothing : basketballData("schedule", BasketballScheduleModel, leagueId, seasonId);

export const fetchBasketballBracket = async (leagueId: number, seasonId: string) =>
  seasonId === "" ? nothing : basketballData("bracketTree", listOf(BracketItemModel), leagueId, seasonId);

export const fetchBasketballRank = async (leagueId: number, seasonId: string) =>
  seasonId === ""
    ? ApiResponse.of(BasketballRankModel.fromJson({}))
    : basketballData("rank", BasketballRankModel, leagueId, seasonId);
