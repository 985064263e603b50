import {
  anyAsText,
  emptyIfUnreadable,
  type Infer,
  optional,
  record,
  rowsOf,
  type Schema,
  wholePart,
} from "../../../core/json/schema.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

export const BasketballPlayerBriefModel = record({
  playerName: anyAsText,
  logo: anyAsText,
  shirtNumber: anyAsText,
  points: wholePart,
  rebounds: wholePart,
  assists: wholePart,
});
export type BasketballPlayerBriefModel = Infer<typeof BasketballPlayerBriefModel>;

const leader = emptyIfUnreadable(optional(BasketballPlayerBriefModel));

/** The best of a team. */
export const BasketballTopPlayers = record({ points: leader, rebounds: leader, assists: leader });
export type BasketballTopPlayers = Infer<typeof BasketballTopPlayers>;

export const BasketballTopPlayersPair = record({
  homePlayerInfo: BasketballTopPlayers,
  awayPlayerInfo: BasketballTopPlayers,
});
export type BasketballTopPlayersPair = Infer<typeof BasketballTopPlayersPair>;

const count = optional(wholePart);

/** What a player has done in the match. */
export const BasketballPlayerTechnicModel = record({
  playerName: anyAsText,
  shirtNumber: anyAsText,
  /** "0" for a player who hasn't played. */
  minutesPlayed: anyAsText,
  /** 1 for a player who didn't start. */
  first: count,
  /** 0 for a player who is on the court. */
  played: count,
  points: count,
  rebounds: count,
  assists: count,
  fieldGoalsScored: count,
  fieldGoalsTotal: count,
  threePointsScored: count,
  threePointsTotal: count,
  freeThrowsScored: count,
  freeThrowsTotal: count,
  offensiveRebounds: count,
  defensiveRebounds: count,
  steals: count,
  blocks: count,
  turnovers: count,
  personalFouls: count,
  /** By how much the team was better while he played, such as "+5". */
  bpm: anyAsText,
});
export type BasketballPlayerTechnicModel = Infer<typeof BasketballPlayerTechnicModel>;

const post = <T>(path: string, model: Schema<T>, data: object) =>
  AppNetwork.post(`/basketball/app-basketball-match-do/${path}`, {
    model,
    data,
    encrypted: false,
  });

export const fetchBasketballKeyData = (matchId: number) =>
  post("keyData", optional(BasketballTopPlayersPair), { matchId });

/** `teamType` is 1 for the home team, 2 for the away team. */
export const fetchBasketballPlayerTechnic = (matchId: number, teamType: number) =>
  post("player/technic", rowsOf(BasketballPlayerTechnicModel), { matchId, teamType });
