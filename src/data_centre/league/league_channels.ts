/*
 * Describes a league with its seasons, loads the leagues of either sport, and turns a season name
 * into the id that basketball requests need.
 */
import { required } from "../../core/json/loose_values.ts";
import { anyAsText, type Infer, int, listOf, record, rowsOf, text } from "../../core/json/schema.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** A league of the data centre. */
export const LeagueModel = record({
  leagueId: int,
  leagueName: text,
  /** The newest first. */
  seasonList: listOf(text),
  /** In the order of `seasonList`; basketball asks by them. */
  seasonIdList: listOf(anyAsText),
});
export type LeagueModel = Infer<typeof LeagueModel>;

const LeagueModels = rowsOf(LeagueModel, ({ leagueId }) => leagueId);

const fetchLeagueChannels = () => AppNetwork.post("/data/app-do/leagueChannel", { model: LeagueModels });

const fetchBasketballLeagueChannels = () =>
  AppNetwork.post("/basketball/app-basketball-data-do/data_basketball", {
    model: required(LeagueModels),
    data: {},
    encrypted: false,
  });

export const loadLeagueChannels = (sport: MatchSportsType) =>
  sport === MatchSportsType.basketball ? fetchBasketballLeagueChannels() : fetchLeagueChannels();

/**
 * The two lists are matched by position: with seasons ["B", "A"] and ids ["31", "27"], "A" is at
 * index 1 and gives "27". An unknown season gives index -1, hence an empty string, which
 * basketball requests take as nothing to ask for.
 */
export const seasonIdOf = ({ seasonList, seasonIdList }: LeagueModel, season: string): string =>
  seasonIdList[seasonList.indexOf(season)] ?? "";
