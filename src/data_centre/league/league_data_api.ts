import { listOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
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

/** A league without seasons has an empty `seasonId`, and nothing to ask for. */
export const fetchBasketballLeagueSchedule = async (leagueId: number, seasonId: string) =>
  seasonId === ""
    ? ApiResponse.of([])
    : AppNetwork.post("/basketball/app-basketball-data-do/schedule", {
        model: BasketballScheduleModel,
        data: { leagueId, seasonId },
        encrypted: false,
      });
