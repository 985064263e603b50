/*
 * Answers the requests behind the page of a single match. Most go through one helper, which finds
 * the match in its sport's calendar, refuses with 404 if there is none, and hands it with the
 * current time to a function from the world that builds the answer. The list of video streams is
 * separate and gives an empty list instead of refusing.
 */
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { basketballDetail, basketballHead } from "../world/basketball_details.ts";
import { basketballInjuries, keyPlayers, playerLines } from "../world/basketball_players.ts";
import type { Calendar } from "../world/calendar.ts";
import {
  footballCommentary,
  footballHead,
  footballStatistics,
  footballTimeline,
} from "../world/football_details.ts";
import { footballForm } from "../world/football_form.ts";
import { basketballIntelligence, footballIntelligence } from "../world/intelligence.ts";
import { footballLineup } from "../world/lineups.ts";
import type { Course, Match } from "../world/match.ts";
import { matchStandings } from "../world/match_standings.ts";
import { sceneOf } from "../world/pictures.ts";

/** What the page of one match asks for. */
export function matchDetailEndpoints(backend: Backend): void {
  const { world } = backend;
  // The shared type parameter keeps a football function from being paired with the basketball
  // calendar. The id is looked for as matchQxbId, matchId and qxbId, in this order, and last as
  // the data itself: both {matchId: 7} and a bare 7 lead to match 7.
  const tell = <C extends Course>(
    path: string,
    calendar: Calendar<C>,
    // biome-ignore lint/suspicious/noExplicitAny: a call's data is whatever the app sent
    about: (match: Match<C>, now: number, calendar: Calendar<C>, data: any) => unknown,
  ) =>
    backend.on(path, (data) => {
      // Football's requests are mostly a bare id.
      const match = calendar.find(Number(data?.matchQxbId ?? data?.matchId ?? data?.qxbId ?? data));
      if (!match) throw new Refusal(404, "比赛不存在");
      // The time is read per request, so the answer moves on with the match.
      return about(match, world.now(), calendar, data);
    });
  tell("/match/app-match-do/info", world.football, footballHead);
  tell("/match/app-match-do/event", world.football, footballTimeline);
  tell("/match/app-match-do/analyseData", world.football, footballForm);
  tell("/match/app-match-do/matchRemark", world.football, footballIntelligence);
  tell("/basketball/app-basketball-match-do/teamRemark", world.basketball, basketballIntelligence);
  tell("/data/app-do/standing", world.football, matchStandings);
  tell("/match/app-match-do/lineup", world.football, footballLineup);
  tell("/match/app-match-do/textLive", world.football, footballCommentary);
  tell("/match/app-match-do/technic", world.football, footballStatistics);
  tell("/basketball/app-basketball-match-do/head", world.basketball, basketballHead);
  tell("/basketball/app-basketball-match-do/detail", world.basketball, basketballDetail);
  tell("/basketball/app-basketball-match-do/keyData", world.basketball, keyPlayers);
  tell("/basketball/app-basketball-match-do/player/injury", world.basketball, basketballInjuries);
  // Needs a wrapper because it also reads the team from the request: 1 is home, anything else
  // away.
  tell(
    "/basketball/app-basketball-match-do/player/technic",
    world.basketball,
    (match, now, _, { teamType }) => playerLines(match, now, teamType === 1 ? "home" : "away"),
  );
  backend.on("/info/info-video-do/list", ({ matchId, sportsId }) => {
    const match = (sportsId === 2 ? world.basketball : world.football).find(matchId);
    if (!match?.video) return [];
    const sport = sportsId === 2 ? "basketball" : "football";
    // The position gives both vtype and the end of the stream's name: for match 55 the first
    // quality is 1 and match_55_1, the second 2 and match_55_2.
    return ["高清", "标清"].map((name, index) => ({
      matchId,
      name,
      vtype: index + 1,
      live: 1,
      image: sceneOf({ sport: sportsId, match }),
      url: backend.streams.addressOf(sport, `match_${matchId}_${index + 1}`),
    }));
  });
}
