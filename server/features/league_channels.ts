import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { basketballLeagues, footballLeagues, isBig, type League } from "../world/leagues.ts";
import { seasonsOf } from "../world/season_texts.ts";
import type { World } from "../world/world.ts";

/** The competitions that the data centre tells about, with their latest seasons. */
export function leagueChannelEndpoints(backend: Backend): void {
  const { world } = backend;
  const channels = (leagues: League[]) =>
    leagues
      .filter((league) => isBig(league) || league.cup)
      .map((league) => {
        const seasons = seasonsOf(league, eveOf(world));
        return {
          leagueId: league.id,
          leagueName: league.name,
          hot: Number(league.hot),
          seasonList: seasons.map(({ name }) => name),
          seasonIdList: seasons.map(({ season }) => season),
        };
      });
  backend.on("/data/app-do/leagueChannel", () => channels(footballLeagues));
  backend.on("/basketball/app-basketball-data-do/data_basketball", () => channels(basketballLeagues));
}

/** On its eve, people look for a season already. */
const eveOf = (world: World): number => world.today + 1;

/** The number of a football season, of which the app knows only the name. */
export function seasonNamed(world: World, league: League, name: unknown): number {
  const seasons = seasonsOf(league, eveOf(world));
  return (seasons.find((season) => season.name === name) ?? seasons[0]!).season;
}

export function leagueNamed(leagues: League[], id: unknown): League {
  const league = leagues.find((one) => one.id === Number(id));
  if (!league) throw new Refusal(404, "赛事不存在");
  return league;
}
