import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import type { Calendar } from "../world/calendar.ts";
import { basketballLeagues, footballLeagues, isBig, type League } from "../world/leagues.ts";
import type { Course } from "../world/match.ts";
import { seasonName } from "../world/season_texts.ts";

const shownSeasons = 4;

/** The competitions that the data centre tells about, with their latest seasons. */
export function leagueChannelEndpoints(backend: Backend): void {
  const { world } = backend;
  const channels = <C extends Course>(leagues: League[], calendar: Calendar<C>) =>
    leagues
      .filter((league) => isBig(league) || league.cup)
      .map((league) => {
        const current = calendar.seasonOn(league, world.today + 1); // on its eve, people look for a season already
        const seasons = Array.from(
          { length: Math.min(shownSeasons, current + 1) },
          (_, ago) => current - ago,
        );
        return {
          leagueId: league.id,
          leagueName: league.name,
          hot: Number(league.hot),
          seasonList: seasons.map(seasonName),
          seasonIdList: seasons.map((season) => season + 1),
        };
      });
  backend.on("/data/app-do/leagueChannel", () => channels(footballLeagues, world.football));
  backend.on("/basketball/app-basketball-data-do/data_basketball", () =>
    channels(basketballLeagues, world.basketball),
  );
}

export function leagueNamed(leagues: League[], id: unknown): League {
  const league = leagues.find((one) => one.id === Number(id));
  if (!league) throw new Refusal(404, "赛事不存在");
  return league;
}
