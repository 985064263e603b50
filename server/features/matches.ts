/*
 * Answers the match lists of football and basketball from one set of handlers, together with
 * league filters, odds companies, settings of the match tab and two controls for the demo. A list
 * request picks matches from its sport's calendar, then reads the clock and the extra score once
 * and turns each match into a row for the app. The phase of a match is worked out from world.now()
 * at each request, so moving the clock changes which list a match falls into without touching the
 * calendar.
 */
import { tryParseDateTime } from "../../src/core/date_time.ts";
import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import type { Calendar } from "../world/calendar.ts";
import { dayOf } from "../world/days.ts";
import { basketballLeagues, footballLeagues, isBig, type League } from "../world/leagues.ts";
import { type Course, type Match, phaseOf } from "../world/match.ts";
import { basketballRow, footballRow } from "../world/match_rows.ts";
import { oddsCompanies } from "../world/odds.ts";
import { rankingBanner } from "../world/pictures.ts";
import { followsOf } from "./follows.ts";

export function matchEndpoints(backend: Backend): void {
  const { world } = backend;
  // Joined below with commas, the same form in which matchCustom takes its league names.
  const bigLeagues = footballLeagues.filter(isBig).map(({ name }) => name);
  listEndpoints(backend, "/match/app-fb-do", 1, world.football, footballRow);
  listEndpoints(backend, "/basketball/app-bb-do", 2, world.basketball, basketballRow);
  backend.on("/data/app-do/leagues", () => filterLeagues(footballLeagues));
  backend.on("/basketball/app-basketball-match-do/leagues", () => filterLeagues(basketballLeagues));
  backend.on("/odds/app-odds-do/oddsCompany", () => oddsCompanies);
  backend.configure(() => ({
    // Channels of the match tab; their content names the leagues.
    match_hot: [
      { title: "热门", content: bigLeagues.join() },
      { title: "五大联赛", content: "英超,西甲,意甲,德甲,法甲" },
      { title: "中超", content: "中超" },
    ],
    basket_hot: [
      { title: "NBA", content: "NBA" },
      { title: "CBA", content: "CBA" },
    ],
    // Pictures with a link: this one stands above the third of the day's results.
    app_marking: [
      {
        button: "/matchResultPage",
        title: "昨天谁看得最准？看看专家战绩榜",
        classId: "app_marking",
        imgUrl: rankingBanner,
        href: JSON.stringify({ path: "/expert/expertrank" }),
        extInfo: JSON.stringify({ position: 2, height: 72, margin: [8, 0, 8, 0] }),
      },
    ],
  }));
  backend.control(
    "POST /demo/clock",
    '{"minutes": 10}: the matches go on by so many minutes at once',
    ({ minutes }) => world.skip(minutes),
  );
  // count is taken out of the body, and whatever else it holds goes on as options of the crowd.
  backend.control(
    "POST /demo/crowd",
    '{"count": 2000, "restless": true}: so many matches today, until {"count": 0}. Those of a restless crowd are in ' +
      "play, and every score changes with every list that is asked for",
    ({ count, ...options }) => world.crowd(count, options),
  );
}

/** So long a team rests at most when its league has played its last round. */
const longestRest = 35;

type Row<C extends Course> = (match: Match<C>, now: number, extraScore: number) => object;

function listEndpoints<C extends Course>(
  backend: Backend,
  path: string,
  sport: 1 | 2,
  calendar: Calendar<C>,
  row: Row<C>,
): void {
  const { world } = backend;
  // The id becomes text before it reaches select, so that a single league id sent as a number can
  // still be split by matchCustom.
  const list = (name: string, select: (id: string, caller: Caller) => Match<C>[]) =>
    backend.on(`${path}/${name}`, ({ id }, caller) => {
      const matches = select(String(id), caller);
      const now = world.now();
      // Taken once per request, not per match, so all rows of one answer share the same extra
      // score.
      const extraScore = world.nextExtraScore();
      return matches.map((match) => row(match, now, extraScore));
    });
  const phase = (match: Match) => phaseOf(match, world.now());
  const isInPlay = (match: Match) => phase(match) === "inPlay";
  // A match of the day before that is still in play goes in front. Without that line it would drop
  // out of the list as soon as world.today moves on.
  const current = () => [
    ...calendar.on(world.today - 1).filter(isInPlay),
    ...calendar.between(world.today, world.today + 1),
  ];

  list("matchAll", current);
  list("matchIng", () => current().filter(isInPlay));
  // The id may mix names and numbers: "中超,12" keeps the matches of the league called 中超 and of the
  // league with id 12. Names are compared exactly, so a space after the comma would keep a league
  // out.
  list("matchCustom", (id) => {
    const names = id.split(",");
    return current().filter(({ league }) => names.includes(league.name) || names.includes(String(league.id)));
  });
  // For one date this list and matchResult split the day between them: at a given moment a match
  // is over or it is not.
  list("matchSchedule", (date) => calendar.on(dayNamed(date)).filter((match) => phase(match) !== "over"));
  list("matchResult", (date) => calendar.on(dayNamed(date)).filter((match) => phase(match) === "over"));
  // One filter tests the match and both teams, so a match that is followed in several ways is
  // still listed once. Followed matches are kept by sport, followed teams in a single set.
  list("matchFocus", (_, caller) => {
    const { matches, teams } = followsOf(backend.member(caller));
    return calendar
      .between(world.today - 1, world.today + longestRest)
      .filter(({ id, home, away }) => matches[sport].has(id) || teams.has(home.id) || teams.has(away.id));
  });
}

/**
 * An unreadable date is refused with 400 instead of being answered with an empty list, which would
 * look like a day without matches.
 */
function dayNamed(date: string): number {
  const day = tryParseDateTime(date);
  if (!day) throw new Refusal(400, "日期无效");
  return dayOf(day);
}

/**
 * A league with both flags stands in both lists.
 */
function filterLeagues(leagues: League[]) {
  const entry = ({ id, name, hot }: League) => ({ leagueId: id, leagueName: name, hot: Number(hot) });
  return {
    hotList: leagues.filter(({ hot }) => hot).map(entry),
    level1List: leagues.filter(({ level1 }) => level1).map(entry),
  };
}
