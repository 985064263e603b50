/*
 * Turns a match into a short story, a headline with an opening, by choosing a template and filling
 * in names and numbers. Reports, previews and opinions gather facts as functions, list the angles
 * from which the match can be told, and hand both to one function that picks and writes. Testing
 * an angle may add facts to that same object, so conditions have to run before the text is filled.
 * Dice are made from the match's id and a word for the purpose, which keeps the choices apart. The
 * remaining functions work out form, streaks, table places and reader numbers as of a given time.
 */
import type { Topic } from "../drawings/covers.ts";
import { type BasketballCourse, pointsBy, sum } from "./basketball.ts";
import { absentFrom as absentFromBasketball, playerLines } from "./basketball_players.ts";
import { dayOf, timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { EventKind, type FootballCourse, type FootballEvent, isGoal } from "./football.ts";
import { take } from "./football_form.ts";
import { formatOf } from "./formats.ts";
import { basketballLeagues, type Team } from "./leagues.ts";
import { absentFrom } from "./lineups.ts";
import { endOf, type Match, scoreText } from "./match.ts";
import { PlayIn } from "./play_in.ts";
import { stepOn } from "./season_days.ts";
import { coachOf, positionNames, squadOf } from "./squads.ts";
import { standingsOf } from "./standings.ts";
import { basketballReports, clips, footballReports, opinions, previews } from "./story_texts.ts";
import type { World } from "./world.ts";

/** What somebody writes about a match at some time. */
export interface Story {
  match: Match;
  /** Epoch milliseconds. */
  at: number;
  topic: Topic;
  headline: string;
  opening: string;
}

/** What the names in the braces of a text stand for. Only those that it uses are worked out. */
type Facts = Record<string, () => string | number>;

/** Something for which a match may be told. Some need to look at whole tables, and are asked only when it is their turn. */
type Angle = [
  applies: boolean | (() => boolean),
  topic: Topic,
  texts: readonly (readonly [headline: string, opening: string])[],
];

/**
 * A league that isn't among the basketball ones counts as football.
 */
export const sportOf = ({ league }: Match): 1 | 2 => (basketballLeagues.includes(league) ? 2 : 1);

const calendarOf = (world: World, match: Match) => (sportOf(match) === 2 ? world.basketball : world.football);

/**
 * A name in braces without a fact throws, so the texts of an angle may use only what factsOf
 * supplies or what has been noted by the time the angle is picked.
 */
const fill = (text: string, facts: Facts): string =>
  text.replace(/\{(\w+)\}/g, (_, name: string) => String(facts[name]!()));

/** Chooses among so many angles that apply. The first one is what one talks about most. */
function tell(match: Match, at: number, angles: Angle[], most: number, facts: Facts, dice: Dice): Story {
  // Every list of angles holds an entry that is sure to apply, so there is something to pick from.
  // A new list must keep to that.
  const [, topic, texts] = dice.pick(
    take(most, angles, ([applies]) => (typeof applies === "boolean" ? applies : applies())),
  );
  // Headline and opening are picked as a pair, and filled only now because the conditions tested
  // above may have noted facts that they need.
  const written = dice.pick(texts).map((text) => fill(text, facts));
  const [headline, opening] = match.league.name === "WCBA" ? written.map(ofWomen) : written;
  return { match, at, topic, headline: headline!, opening: opening! };
}

/**
 * 其他 means "other" and has to stay as it is, hence the look behind; 他们 does become 她们.
 */
const ofWomen = (text: string): string => text.replace(/(?<!其)他/g, "她");

/** Somebody reports on a match that is over. */
export function report(world: World, match: Match, at: number): Story {
  // The angles write into this object and tell reads from it, so both must get the same one.
  const facts = factsOf(world, match, at);
  const angles =
    sportOf(match) === 2
      ? basketballAngles(world, match as Match<BasketballCourse>, at, facts)
      : footballAngles(world, match as Match<FootballCourse>, at, facts);
  const dice = new Dice("report", match.id);
  // With 1 the story takes the first angle that applies; with 3 it is one of the first three that
  // do, so the order of the list ranks them.
  return tell(match, at, angles, dice.chance(0.7) ? 1 : 3, facts, dice);
}

/** Somebody looks ahead to a match. */
export function preview(world: World, match: Match, at: number): Story {
  const facts = factsOf(world, match, at);
  const angles = previewAngles(world, match, at, facts);
  const dice = new Dice("preview", match.id);
  // Here the wider choice covers the whole list, so even the plain preview at its end can win over
  // a special angle.
  return tell(match, at, angles, dice.chance(0.6) ? 1 : angles.length, facts, dice);
}

/** An expert says what he thinks of a match, or films it. */
export function opinion(world: World, match: Match, at: number, isVideo: boolean): Story {
  // isVideo is part of the seed, so that a film and a text about the same match have dice of their
  // own.
  const dice = new Dice("opinion", match.id, Number(isVideo));
  // From the moment of the start on, a match counts as "after", even while it is still being
  // played.
  const texts = (isVideo ? clips : opinions)[at < match.start ? "before" : "after"];
  const topic: Topic = at < match.start ? "preview" : isVideo ? "goal" : "tactics";
  return tell(match, at, [[true, topic, texts]], 1, factsOf(world, match, at), dice);
}

/** How many of all its readers something has by now: most of them come on the first day. */
export const readersBy = (now: number, published: number, all: number): number =>
  Math.floor(all * (1 - Math.exp((published - now) / 36_000_000))) + 3;

/**
 * The total grows by powers of ten, so small audiences are as likely as large ones on that scale.
 * Of 1000 readers, 632 + 3 have come after ten hours and 909 + 3 after a day. The total takes a
 * throw of the caller's dice: for a count that only grows, pass dice in the same state each time.
 */
export const readersOf = ({ at }: Story, now: number, dice: Dice): number =>
  readersBy(now, at, 10 ** (2.5 + dice.next() * 2));

/**
 * Hours before which a part of the day ends, in rising order because the first match is taken:
 * 12:30 is not before 12 but before 13, so 中午. The 24 catches the rest of the day.
 */
const dayParts: [before: number, name: string][] = [
  [6, "凌晨"],
  [12, "上午"],
  [13, "中午"],
  [18, "下午"],
  [24, "晚"],
];

/** "今晚", "明天凌晨", or the weekday when it is further away. */
export function whenText(time: number, at: number): string {
  // Calendar days, not spans of 24 hours: at 23:00 a match that starts at 01:00 is already 明天凌晨.
  const days = dayOf(time) - dayOf(at);
  const part = dayParts.find(([before]) => Number(timeText(time, "H")) < before)![1];
  // Days gone by get the weekday too, yesterday included.
  if (days < 0 || days > 1) return timeText(time, "EEE") + part;
  const day = days === 0 ? "今" : "明";
  return part === "晚" ? `${day}晚` : `${day}天${part}`;
}

/** The last matches that a team had finished by some time, the latest first. */
export function lastMatchesOf(world: World, match: Match, team: Team, at: number, count = 5): Match[] {
  const today = dayOf(at);
  const matches: Iterable<Match> = calendarOf(world, match).ofTeam(team, today);
  // What counts is the end, not the start, so a match still going on is left out. Once the match
  // that a story is about has ended, it is itself among these.
  return take(count, matches, (other) => !other.calledOff && endOf(other) <= at);
}

/**
 * A shoot-out takes the place of the final score, so a tie level after play still has a winner. A
 * team that isn't the home side is taken to be the away side.
 */
export function marginOf({ home, course: { final, shootOut } }: Match, team: Team): number {
  const { home: own, away: other } = shootOut ?? final;
  const margin = own - other;
  return team === home ? margin : -margin;
}

/** How a team did in some matches, extra time included. */
export function formText(matches: Match[], team: Team): string {
  // Unlike marginOf this leaves shoot-outs aside: a match decided on penalties counts as drawn.
  const margins = matches.map(({ home, course: { final } }) =>
    home === team ? final.home - final.away : final.away - final.home,
  );
  // Margins of 2, 1, 0 and -3 have the signs 1, 1, 0 and -1, which gives 2胜1平1负.
  const count = (sign: number) => margins.filter((margin) => Math.sign(margin) === sign).length;
  return resultsText(count(1), count(0), count(-1));
}

/** "3胜1平1负", without what there was none of. */
export const resultsText = (won: number, drawn: number, lost: number): string =>
  [won > 0 && `${won}胜`, drawn > 0 && `${drawn}平`, lost > 0 && `${lost}负`].filter(Boolean).join("");

/** The round as one speaks of it: nobody counts those of a long season. */
export const roundOf = ({ league, round, tie }: Match): string =>
  league.name === "NBA" && !tie ? "常规赛" : round;

/** Where a team stood in its league at some time; undefined in a cup and before the season has taken shape. */
export function placeAt(world: World, match: Match, team: Team, at: number) {
  const { league } = match;
  if (league.cup || match.tie || formatOf(league).groups.length === 0) return undefined;
  const calendar = calendarOf(world, match);
  // The season is that of the match's own day, so a story written later still looks at the right
  // table.
  const { season } = stepOn(league, dayOf(match.start));
  const standings = standingsOf(calendar as typeof world.football, league, season, at);
  const own = standings.find(({ rows }) => rows.some((row) => row.team === team))!;
  const index = own.rows.findIndex((row) => row.team === team);
  const row = own.rows[index]!;
  // Only this team's matches are counted, so one side of a match can have a place while the other
  // has none yet. Callers have to allow for that.
  if (row.played < 4) return undefined;
  return {
    table: standings.length > 1 ? league.name + own.name : league.name,
    place: index + 1,
    last: own.rows.length,
    row,
  };
}

/** Who can't play for a team. */
export const missingIn = (match: Match, team: Team) =>
  sportOf(match) === 1
    ? absentFrom(match as Match<FootballCourse>, team)
    : absentFromBasketball(match as Match<BasketballCourse>, team === match.home ? "home" : "away");

/**
 * Counts wins back from the latest match until one that wasn't won; a draw ends the run, a
 * shoot-out won does not. Only twelve matches are looked at, so a longer run still gives 12, and a
 * team without matches gives 0.
 */
function streakOf(world: World, match: Match, team: Team, at: number): number {
  const last = lastMatchesOf(world, match, team, at, 12);
  const end = last.findIndex((other) => marginOf(other, team) <= 0);
  return end < 0 ? last.length : end;
}

/** Facts that hold for every match. */
function factsOf(world: World, match: Match, at: number): Facts {
  const { home, away, league, start, course } = match;
  const form = (team: Team) => () => formText(lastMatchesOf(world, match, team, at), team);
  const star = (team: Team) => () => {
    // Fresh dice at each call, so that headline and opening name the same player however often the
    // text asks.
    const dice = new Dice("star", match.id, team.id);
    // Squads list the starters first. In basketball these are 0 to 4; in football 7 to 10 are
    // midfielders or forwards in every formation.
    return squadOf(team)[sportOf(match) === 2 ? dice.int(0, 4) : dice.int(7, 10)]!.name;
  };
  const placeOf = (team: Team) => placeAt(world, match, team, at)?.place ?? team.rank;
  // The lower number is the better one. A team without a place in a table goes by its rank, and on
  // equal numbers the away team is the favourite.
  const isHomeBetter = () => placeOf(home) < placeOf(away);
  const better = () => (isHomeBetter() ? home : away);
  const worse = () => (isHomeBetter() ? away : home);
  return {
    home: () => home.name,
    away: () => away.name,
    league: () => league.name,
    round: () => roundOf(match),
    result: () => scoreText(course.final),
    when: () => whenText(start, at),
    clock: () => timeText(start, "HH:mm"),
    homeForm: form(home),
    awayForm: form(away),
    homeStar: star(home),
    awayStar: star(away),
    // This is the visitors' coach, so a text that uses him speaks for the away side.
    coach: () => coachOf(away),
    favourite: () => better().name,
    underdog: () => worse().name,
    favouriteForm: () => form(better())(),
    underdogForm: () => form(worse())(),
  };
}

/** Adds facts as they are found. */
function note(facts: Facts, found: Record<string, string | number>): true {
  // A name noted again replaces the earlier fact. The result is true so that a condition can note
  // what it found after `&&` and still apply.
  for (const [name, value] of Object.entries(found)) facts[name] = () => value;
  return true;
}

/** Names the winner, and tells whether he has gone up in the table or won many times in a row. */
function noteWinner(world: World, match: Match, at: number, facts: Facts) {
  const { home, away, course, start } = match;
  // Needs a match with a winner: a margin of 0 would name the away team. Football draws without a
  // shoot-out are dealt with before this is called.
  const isHomeWin = marginOf(match, home) > 0;
  const [winner, loser] = isHomeWin ? [home, away] : [away, home];
  const { final } = course;
  // The winner's number comes first in the score, also for an away win: 1 at home and 3 away are
  // told as 3 and 1. After a shoot-out both are equal and the margin is 0.
  const [more, less] = isHomeWin ? [final.home, final.away] : [final.away, final.home];
  note(facts, {
    winner: winner.name,
    loser: loser.name,
    score: scoreText({ home: more, away: less }),
    goals: more,
    margin: more - less,
    ground: match.neutralGround ? "" : isHomeWin ? "主场" : "客场",
  });
  // Compares the winner's place at the start of the match with that at the time of writing. Going
  // from 5th to 3rd notes a climb of 2; arriving at 1st is left to isNewLeader. Only the upper
  // half counts: in a table of 20 the 10th is still told, the 11th is not.
  const hasClimbed = (isToTop: boolean) => () => {
    const after = placeAt(world, match, winner, at);
    if (!after || after.place > after.last / 2 || isToTop !== (after.place === 1)) return false;
    // Without an earlier place 0 stands in, which makes the climb negative and the angle fail.
    const placeBefore = placeAt(world, match, winner, start)?.place ?? 0;
    const climbed = placeBefore - after.place;
    return climbed > 0 && note(facts, { table: after.table, place: after.place, placeBefore, climbed });
  };
  return {
    winner,
    // A function, because counting the streak means going through the team's matches; it is done
    // only when the angle gets its turn.
    hasStreak: () => {
      const streak = streakOf(world, match, winner, at);
      return streak >= 3 && note(facts, { streak });
    },
    isNewLeader: hasClimbed(true),
    hasClimbed: hasClimbed(false),
  };
}

const feats: Record<number, string> = { 2: "梅开二度", 3: "上演帽子戏法", 4: "独中四元" };

/** From this minute on a goal comes late. */
const lateMinute = 85;
/**
 * Added time is dropped: "90+3" gives 90, and "45+2" gives 45 and thus never passes for late.
 */
const minuteOf = ({ minute }: FootballEvent): number => Number(minute.split("+")[0]);

function footballAngles(world: World, match: Match<FootballCourse>, at: number, facts: Facts): Angle[] {
  const { home, away, course } = match;
  const goals = course.events.filter(isGoal);
  const texts = footballReports;
  if (course.final.home === course.final.away && !course.shootOut) {
    const last = goals.at(-1);
    if (!last) return [[true, "save", texts.goalless]];
    // In a draw the last goal is the equaliser, so the side that did not score it had been
    // leading.
    const [other, leader] = last.isHome ? [home, away] : [away, home];
    note(facts, {
      ...{ other: other.name, leader: leader.name, scorer: last.player, minute: last.minute },
      score: scoreText(course.final),
    });
    const hasScorer = last.kind !== EventKind.ownGoal;
    return [
      [hasScorer && minuteOf(last) >= lateMinute, "late", texts.equaliser],
      [hasScorer, "draw", texts.draw],
      [true, "draw", texts.plainDraw],
    ];
  }

  const { winner, hasStreak, hasClimbed, isNewLeader } = noteWinner(world, match, at, facts);
  // Nobody's goal decided this one, so it returns before the decisive goal is looked for; there
  // may be no goals at all.
  if (course.shootOut) {
    const { home: one, away: two } = course.shootOut;
    note(facts, { penalties: scoreText({ home: Math.max(one, two), away: Math.min(one, two) }) });
    return [[true, "save", texts.penalties]];
  }
  // A goal belongs to the side for which it counts, own goals included; the sums below depend on
  // that.
  const isWinners = ({ isHome }: FootballEvent) => isHome === (winner === home);
  const conceded = goals.filter((goal) => !isWinners(goal)).length;
  /** By how many goals the winners led after each. */
  const leads = goals.map((_, last) => 2 * goals.slice(0, last + 1).filter(isWinners).length - last - 1);
  // After the last time the score was level. If the losers score first and the winners twice, the
  // leads are -1, 0, 1 and the third goal decides. If it was never level again after 0:0, -1 + 1
  // gives the first goal.
  const decisive = goals[leads.lastIndexOf(0) + 1]!; // they went ahead for good
  const hasScorer = decisive.kind !== EventKind.ownGoal;
  note(facts, { scorer: decisive.player, minute: decisive.minute });
  const byPlayer = new Map<string, number>();
  for (const goal of goals)
    if (isWinners(goal) && goal.kind !== EventKind.ownGoal)
      byPlayer.set(goal.player, (byPlayer.get(goal.player) ?? 0) + 1);
  const [star, starGoals] = [...byPlayer].sort((a, b) => b[1] - a[1])[0] ?? ["", 0];
  // Only the first sending-off up to the 75th minute is told; a later one is passed over.
  const sendingOff = course.events.find(
    (event) =>
      (event.kind === EventKind.red || event.kind === EventKind.secondYellow) && minuteOf(event) <= 75,
  );
  if (sendingOff) note(facts, { sentOff: sendingOff.player, redMinute: sendingOff.minute });
  // Goals scored less goals conceded: at 3:1 there are four goals, and 4 - 2 * 1 = 2.
  const margin = goals.length - 2 * conceded;
  // Undefined when nobody was sent off, which is why the angles compare with true and false
  // instead of negating.
  const isRedWinners = sendingOff && isWinners(sendingOff);
  // Ordered by what is talked about most. When an own goal decided the match, the angles that need
  // a scorer drop out; the last two entries are opposites, so one of them applies in any case.
  return [
    [hasScorer && margin === 1 && minuteOf(decisive) >= lateMinute, "late", texts.late],
    [hasScorer && leads.some((lead) => lead < 0), "comeback", texts.comeback],
    [
      starGoals >= 2 && note(facts, { star, starGoals, feat: feats[starGoals] ?? "大爆发" }),
      "goal",
      texts.star,
    ],
    [margin >= 3, "win", texts.rout],
    [isRedWinners === true, "card", texts.tenMen],
    [isRedWinners === false, "card", texts.sentOff],
    [isNewLeader, "table", texts.top],
    [hasClimbed, "table", texts.up],
    [() => hasScorer && hasStreak(), "streak", texts.streak],
    [hasScorer, "win", texts.win],
    [!hasScorer, "win", texts.ownGoal],
  ];
}

function basketballAngles(world: World, match: Match<BasketballCourse>, at: number, facts: Facts): Angle[] {
  const { home, course } = match;
  const { winner, hasStreak, hasClimbed, isNewLeader } = noteWinner(world, match, at, facts);
  const [own, other] = winner === home ? (["home", "away"] as const) : (["away", "home"] as const);
  // The lines are those at the end of the match. On equal points the player listed first is kept.
  const best = playerLines(match, endOf(match), own).reduce((one, two) =>
    two.points > one.points ? two : one,
  );
  const { playerName: star, points, rebounds } = best;
  const halfTime = course.periods[2]!.end;
  // Positive when the later winners were trailing: 52 against 45 gives 7, enough for the comeback
  // angle.
  const behind = sum(pointsBy(course, other, halfTime)) - sum(pointsBy(course, own, halfTime));
  note(facts, { star, points, rebounds, behind });
  const margin = course.final[own] - course.final[other];
  const texts = basketballReports;
  // An overtime win by 2 with 31 points from the star, and no comeback, offers overtime, close and
  // star as its first three.
  return [
    [course.points.home.length > 4, "late", texts.overtime],
    [margin <= 3, "late", texts.close],
    [behind >= 6, "comeback", texts.comeback],
    [points >= 30, "goal", texts.star],
    [points >= 15 && rebounds >= 10, "goal", texts.doubleDouble],
    [margin >= 20, "win", texts.rout],
    [isNewLeader, "table", texts.top],
    [hasClimbed, "table", texts.up],
    [hasStreak, "streak", texts.streak],
    [true, "win", texts.win],
  ];
}

function previewAngles(world: World, match: Match, at: number, facts: Facts): Angle[] {
  const { home, away, round, league, tie, neutralGround } = match;
  if (neutralGround) return [[true, "title", previews.final]]; // nobody is at home
  // Ties outside cups are series, except in the play-in round, which goes on to the usual angles.
  if (tie && !league.cup && round !== PlayIn.round) {
    // The same two meet every other day: the headline counts.
    const before = lastMatchesOf(world, match, home, at, 7).filter(
      (other) => other.round === round && (other.home === away || other.away === away),
    );
    // If the two have already finished two matches in this round, this is game 3. Looking back at
    // seven matches is enough for a best of seven, where at most six come before.
    note(facts, { game: before.length + 1 });
    return [[true, "title", previews.series]];
  }
  const [homePlace, awayPlace] = [home, away].map((team) => placeAt(world, match, team, at));
  // Places are comparable only within one table; teams of two different conferences fail here, and
  // so does a team without a place.
  const isSameTable = homePlace !== undefined && homePlace.table === awayPlace?.table;
  if (isSameTable) note(facts, { homePlace: homePlace.place, awayPlace: awayPlace!.place });
  // Both teams have to be in the range. The 99 further down is an open end: in a table of 20, 17
  // to 99 means the last four.
  const isAmong = (from: number, to: number) =>
    isSameTable && [homePlace, awayPlace!].every(({ place }) => place >= from && place <= to);
  const isFootball = sportOf(match) === 1;

  // Its own dice, apart from those with which preview chooses the angle. They settle which team
  // the injury and the streak are about.
  const dice = new Dice("subject", match.id);
  const [team, rival] = dice.chance(0.5) ? [home, away] : [away, home];
  note(facts, { team: team.name, rival: rival.name });
  const [missing] = missingIn(match, team);
  if (missing) {
    const { player, reason } = missing;
    // The names cover football positions only, so a basketball player gets the general word.
    const position = positionNames[player.position] ?? "轮换球员";
    note(facts, { missing: player.name, reason, position });
  }
  const streak = streakOf(world, match, team, at);
  const texts = previews;
  // The facts noted above serve whichever angle is picked, and the last entry applies to every
  // match.
  return [
    [isAmong(1, 3), "title", texts.top],
    [tie !== undefined && league.cup && round.endsWith("决赛"), "title", texts.final],
    [isFootball && isAmong((homePlace?.last ?? 0) - 3, 99), "relegation", texts.bottom],
    [streak >= 3 && note(facts, { streak }), "streak", texts.streak],
    [isSameTable && Math.abs(homePlace.place - awayPlace!.place) === 1, "table", texts.neighbours],
    [missing !== undefined, "injury", texts.injury],
    [true, "preview", texts.usual],
  ];
}
