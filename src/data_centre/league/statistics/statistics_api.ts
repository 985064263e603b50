import { required } from "../../../core/json/loose_values.ts";
import {
  anyAsText,
  type Infer,
  int,
  isJsonMap,
  listOf,
  record,
  rowsOf,
  type Schema,
  text,
} from "../../../core/json/schema.ts";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";
import { ApiResponse } from "../../../core/net/api_response.ts";

/** Something that is counted in a league, such as goals. */
export const LeagueStructItemModel = record({ key: int, value: text });
export type LeagueStructItemModel = Infer<typeof LeagueStructItemModel>;

/** A row of a ranking, with a value for each title of its header. */
const rankModel = {
  index: text,
  teamName: text,
  teamLogo: text,
  values: listOf(anyAsText),
};
export const DataTeamRankModel = record(rankModel);
export type DataTeamRankModel = Infer<typeof DataTeamRankModel>;
export const DataPlayerRankModel = record({
  ...rankModel,
  playerName: text,
  playerLogo: text,
  playerPosition: text,
});
export type DataPlayerRankModel = Infer<typeof DataPlayerRankModel>;

export interface RankReply<Row> {
  header: string[];
  data: { all: Row[] };
}

/** The season of a league that is looked at. Football names it, basketball has ids. */
export interface StatisticsScope {
  sport: MatchSportsType;
  leagueId: number;
  season: string;
  seasonId: string;
}

const options = required(record({ searchTypes: rowsOf(LeagueStructItemModel, ({ key }) => key) }));
function rankingReply<Row>(row: Schema<Row>) {
  const table = record({ all: rowsOf(row) });
  // Where there are no rows, an empty list may stand in the place of the object.
  const data = { ...table, fromJson: (json: unknown) => table.fromJson(isJsonMap(json) ? json : {}) };
  return required(record({ header: listOf(anyAsText), data }));
}

/** What is counted of the players or teams. */
export async function fetchStatisticsOptions(
  scope: StatisticsScope,
  who: "player" | "team",
): Promise<ApiResponse<LeagueStructItemModel[]>> {
  const reply = await AppNetwork.post(`${endpointsOf(scope)}/${who}Struct`, {
    model: options,
    data: dataOf(scope),
    encrypted: scope.sport === MatchSportsType.football,
  });
  return ApiResponse.map(reply, ({ searchTypes }) => searchTypes);
}

export const fetchPlayerRanking = (scope: StatisticsScope, option: number) =>
  AppNetwork.post(`${endpointsOf(scope)}/player`, {
    model: rankingReply(DataPlayerRankModel),
    data: rankingOf(scope, option),
    encrypted: false,
  });

export const fetchTeamRanking = (scope: StatisticsScope, option: number) =>
  AppNetwork.post(`${endpointsOf(scope)}/team`, {
    model: rankingReply(DataTeamRankModel),
    data: rankingOf(scope, option),
    encrypted: false,
  });

const endpointsOf = ({ sport }: StatisticsScope) =>
  sport === MatchSportsType.basketball ? "/basketball/app-basketball-data-do" : "/data/app-channel-do";

const dataOf = ({ sport, leagueId, season, seasonId }: StatisticsScope) =>
  sport === MatchSportsType.basketball
    ? { qxbLeagueId: leagueId, seasonId }
    : { qxbLeagueId: leagueId, season };

const rankingOf = (scope: StatisticsScope, option: number) => ({
  ...dataOf(scope),
  searchType: option,
  ...(scope.sport === MatchSportsType.basketball && { seasonType: option }),
});
