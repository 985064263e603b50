/*
 * Registers rankings of players and of teams for football and basketball, each with a second
 * endpoint that names its categories. One helper serves both sports: it finds the league and the
 * season of the request, lets the ranking function of the sport compute the rows from that
 * season's matches, and shapes them for the app. The sports differ in how a request names its
 * season, and that difference is settled in the helper.
 */
import type { Backend } from "../backend.ts";
import { basketballLeagues, footballLeagues, type League } from "../world/leagues.ts";
import { logoOf, portraitOf } from "../world/pictures.ts";
import {
  basketballPlayerRankings,
  basketballTeamRankings,
  footballPlayerRankings,
  footballTeamRankings,
  type Ranked,
  rankBasketballPlayers,
  rankBasketballTeams,
  rankFootballPlayers,
  rankFootballTeams,
} from "../world/season_statistics.ts";
import { positionNames } from "../world/squads.ts";
import { leagueNamed, seasonNamed } from "./league_channels.ts";

/** Who scores most in a season, and whatever else is counted of players and teams. */
export function leagueStatisticsEndpoints(backend: Backend): void {
  const { world } = backend;
  const add = (
    path: string,
    rankings: { name: string; header: string[] }[],
    rows: (request: { league: League; season: number; ranking: number; now: number }) => Ranked[],
  ) => {
    // Keys start at 1, and the handler below takes the 1 off again: key 3 stands for
    // `rankings[2]`. Reordering a list therefore changes what a key means.
    backend.on(`${path}Struct`, () => ({
      searchTypes: rankings.map(({ name }, index) => ({ key: index + 1, value: name })),
    }));
    backend.on(path, ({ qxbLeagueId, season, seasonId, searchType }) => {
      const ranking = Number(searchType) - 1;
      // The presence of `seasonId` decides the sport, and with it which leagues are searched.
      // Basketball sends the number of the season; football sends its name, and an unknown name
      // falls back to the first season listed. An unknown league is refused with 404.
      const isBasketball = seasonId !== undefined;
      const league = leagueNamed(isBasketball ? basketballLeagues : footballLeagues, qxbLeagueId);
      const request = {
        league,
        season: isBasketball ? Number(seasonId) : seasonNamed(world, league, season),
        ranking,
        now: world.now(),
      };
      return { header: rankings[ranking]?.header ?? [], data: { all: rows(request).map(rowMembers) } };
    });
  };
  const { football, basketball } = world;
  // The ranking function receives only an index, so the list of categories and the function passed
  // beside it have to belong together.
  add("/data/app-channel-do/player", footballPlayerRankings, ({ league, season, ranking, now }) =>
    rankFootballPlayers(football.ofSeason(league, season), now, ranking),
  );
  add("/data/app-channel-do/team", footballTeamRankings, ({ league, season, ranking, now }) =>
    rankFootballTeams(league, football.ofSeason(league, season), now, ranking),
  );
  const path = "/basketball/app-basketball-data-do";
  add(`${path}/player`, basketballPlayerRankings, ({ league, season, ranking, now }) =>
    rankBasketballPlayers(basketball.ofSeason(league, season), now, ranking),
  );
  add(`${path}/team`, basketballTeamRankings, ({ league, season, ranking, now }) =>
    rankBasketballTeams(league, basketball.ofSeason(league, season), now, ranking),
  );
}

/**
 * The rows arrive ranked, so the place is simply the position plus 1, sent as text. In a ranking
 * of teams `player` is missing and its three members are left out. A position without a name goes
 * out as its code.
 */
const rowMembers = ({ team, player, values }: Ranked, index: number) => ({
  index: String(index + 1),
  ...(player && {
    playerName: player.name,
    playerLogo: portraitOf(player),
    playerPosition: positionNames[player.position] ?? player.position,
  }),
  qxbTeamId: team.id,
  teamName: team.name,
  teamLogo: logoOf(team),
  values,
});
