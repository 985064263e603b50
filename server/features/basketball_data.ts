/*
 * Answers three queries about a season of a basketball league: its schedule, its tables and its
 * play-off trees. Each request is turned into a league, a season number and one reading of the
 * world's clock. The helpers work with that same `now`, so the parts of a reply agree on what is
 * already known.
 */
import type { Backend } from "../backend.ts";
import type { BasketballCourse } from "../world/basketball.ts";
import { timeText } from "../world/days.ts";
import { basketballLeagues } from "../world/leagues.ts";
import type { Match } from "../world/match.ts";
import { logoOf } from "../world/pictures.ts";
import { PlayIn } from "../world/play_in.ts";
import { isKnown } from "../world/season.ts";
import { basketballSeasonRow } from "../world/season_rows.ts";
import { introductionOf } from "../world/season_texts.ts";
import { type SeasonTie, type SeasonTree, sideOf, treesOf } from "../world/season_ties.ts";
import { type Standing, standingsOf } from "../world/standings.ts";
import { leagueNamed } from "./league_channels.ts";

/** Leagues of basketball: their tables, schedules and play-offs. */
export function basketballDataEndpoints(backend: Backend): void {
  const { world } = backend;
  const calendar = world.basketball;
  const on = (
    name: string,
    tell: (league: (typeof basketballLeagues)[number], season: number, now: number) => unknown,
  ) =>
    backend.on(`/basketball/app-basketball-data-do/${name}`, ({ leagueId, seasonId }) =>
      tell(leagueNamed(basketballLeagues, leagueId), Number(seasonId), world.now()),
    );
  on("schedule", (league, season, now) => {
    const matches = calendar.ofSeason(league, season).filter((match) => isKnown(match, now));
    // The filter has made a new array, so sorting in place leaves the calendar's own order alone.
    matches.sort((a, b) => a.start - b.start);
    // A Set keeps the order of insertion, so the stages come in the order of their first matches.
    return [...new Set(matches.map(stageOf))].map((kindName) => ({
      kindName,
      appTeamMatchInfo: matches
        .filter((match) => stageOf(match) === kindName)
        .map((match) => basketballSeasonRow(match, now)),
    }));
  });
  on("rank", (league, season, now) => {
    const playIn = calendar
      .ofSeason(league, season)
      .filter((match) => match.round === PlayIn.round && isKnown(match, now));
    return {
      introduce: introductionOf(league),
      list: [
        { name: "常规赛", rankGroupList: standingsOf(calendar, league, season, now).map(tableMembers) },
        ...(playIn.length > 0
          ? [{ name: "附加赛", scheduleList: playIn.map((match) => basketballSeasonRow(match, now)) }]
          : []),
      ],
    };
  });
  on("bracketTree", (league, season, now) =>
    treesOf(calendar, league, season, now)
      .filter((tree) => hasTeams(tree, now))
      .flatMap((tree) => bracketItems(tree, now)),
  );
}

/** A season is too long to be one part of the schedule: it comes by months, the play-offs by rounds. */
const stageOf = ({ tie, round, start }: Match) => (tie ? round : `常规赛 ${timeText(start, "yyyy年M月")}`);

/**
 * Handed straight to `map`, whose third argument tells how many tables there are: a lone one gets
 * a general title instead of its own name.
 */
const tableMembers = ({ name, rows, zones }: Standing, _: number, { length }: Standing[]) => {
  // The rows must not be empty, as the others are measured by the first: with a leader at 10–2, a
  // team at 7–5 is (10 - 7 + 5 - 2) / 2 = 3 games back.
  const leader = rows[0]!;
  return {
    name: length > 1 ? name : "积分榜",
    lineList: zones.map(({ from, to, name, colour }) => ({
      begin: from,
      end: to,
      name,
      color: "#FFFFFF",
      tagColor: colour,
    })),
    rankList: rows.map(({ team, won, lost, played, streak }) => ({
      teamName: team.name,
      teamLogo: logoOf(team),
      won,
      lost,
      wonRate: played === 0 ? undefined : won / played,
      gameBack: (leader.won - won + lost - leader.lost) / 2,
      streaks: streak,
    })),
  };
};

/** Until its first team is known, a tree would only keep the tables from view. */
const hasTeams = ({ rounds: [first = []] }: SeasonTree<BasketballCourse>, now: number) =>
  first.some(({ matches: [match] }) =>
    (["home", "away"] as const).some((side) => typeof sideOf(match!, side, now) !== "string"),
  );

function bracketItems({ stage, rounds, third }: SeasonTree<BasketballCourse>, now: number) {
  // Round 0 starts at 101 and round 1 at 201, so the id of a neighbouring tie can be worked out
  // without a search.
  const idOf = (round: number, place: number) => (round + 1) * 100 + place + 1;
  // Two neighbours meet in the next round: place 1 of round 1 (202) comes from 103 and 104 and
  // leads to 301. The first round has no children and the last no parent.
  const items = rounds.flatMap((ties, round) =>
    ties.map((tie) => ({
      ...tieMembers(tie, now),
      bracketName: stage,
      vsId: idOf(round, tie.place),
      childrenVsIds: round > 0 ? [0, 1].map((side) => idOf(round - 1, 2 * tie.place + side)) : [],
      parentVsIds: round < rounds.length - 1 ? [idOf(round + 1, Math.floor(tie.place / 2))] : [],
    })),
  );
  // The tie for third place hangs outside the tree, without links; 99 lies below the ids that idOf
  // gives.
  return third
    ? [...items, { ...tieMembers(third, now), bracketName: stage, stage: "季军赛", vsId: 99 }]
    : items;
}

function tieMembers({ matches, place, winner, round }: SeasonTie<BasketballCourse>, now: number) {
  // The first match decides which team is home and which away for the whole tie, so a tie needs at
  // least one match.
  const [first] = matches as [Match<BasketballCourse>];
  const known = matches.filter((match) => isKnown(match, now));
  const isSeries = round.matches > 1;
  const member = (side: "home" | "away") => {
    const team = sideOf(first, side, now);
    // A string stands for a team that isn't settled yet; its side then gets no members at all.
    if (typeof team === "string") return {};
    return {
      [`${side}TeamId`]: team.id,
      [`${side}Name`]: team.name,
      [`${side}Logo`]: logoOf(team),
      [`${side}Score`]: isSeries
        ? winsOf(team.name, known, now)
        : basketballSeasonRow(first, now)[`${side}Score`],
    };
  };
  return {
    roundName: first.round,
    number: place + 1,
    matchIds: known.map(({ id }) => id),
    isMulti: Number(isSeries),
    winTeamId: winner?.id,
    ...member("home"),
    ...member("away"),
  };
}

const finished = 10;

function winsOf(team: string, matches: Match<BasketballCourse>[], now: number): number {
  return matches
    .map((match) => basketballSeasonRow(match, now))
    .filter(({ statusId, homeName, homeScore, awayScore }) => {
      // Two false values also make a win: when the visitors win 105:98, it counts for the team
      // that isn't `homeName`. So `team` must be one of the two that played.
      const isHomeWin = Number(homeScore) > Number(awayScore);
      return statusId === finished && isHomeWin === (homeName === team);
    }).length;
}
