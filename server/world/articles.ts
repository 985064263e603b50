/*
 * Writes the body of a news article as HTML, in Chinese, about one match as it stands at the
 * story's moment `at`. That moment decides between two sets of paragraphs: the course of a
 * finished match, or places and the last meeting before the end. A coach's quote, the next matches
 * and a table of earlier results follow. The helpers return plain sentences, and an empty string
 * or list where there is nothing to tell; `articleText` drops the empty ones and adds the
 * paragraph tags.
 */
import type { BasketballCourse } from "./basketball.ts";
import { playerLines } from "./basketball_players.ts";
import { dayOf, timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { EventKind, type FootballCourse, type FootballEvent, isGoal } from "./football.ts";
import { footballStatistics } from "./football_details.ts";
import { take } from "./football_form.ts";
import type { Team } from "./leagues.ts";
import { endOf, type Match, scoreText } from "./match.ts";
import { coverOf } from "./pictures.ts";
import { coachOf } from "./squads.ts";
import {
  lastMatchesOf,
  marginOf,
  placeAt,
  resultsText,
  roundOf,
  type Story,
  sportOf,
  whenText,
} from "./stories.ts";
import { quotes } from "./story_texts.ts";
import type { World } from "./world.ts";

/** What one reads below a headline: how the match went, or how its teams come to it, and what they did before. */
export function articleText(world: World, story: Story, pictureId: number): string {
  const { match, at, topic, opening } = story;
  const isOver = endOf(match) <= at;
  // A match still being played counts as not over, so its score isn't told. The first sentence
  // joins the story's opening in one paragraph; it must therefore be there, while the others may
  // be empty.
  const [first, ...others] = isOver ? courseOf(match) : beforeMatch(world, story);
  const picture = coverOf(topic, pictureId, { sport: sportOf(match) });
  const alt = `${match.home.name}对${match.away.name}`;
  return [
    paragraph(opening + first),
    `<p><img src="${picture}" width="750" alt="${alt}"></p>`,
    ...[...others, quoteOf(match, at, isOver), outlookOf(world, story)].filter(Boolean).map(paragraph),
    `<h2>最近五场</h2>${lastFive(world, story)}`,
  ].join("");
}

const paragraph = (text: string): string => `<p>${text}</p>`;

const scoreOf = ({ course: { final, shootOut } }: Match): string =>
  scoreText(final) + (shootOut ? `（点球${scoreText(shootOut)}）` : "");

/** "里昂主场迎战南特", or where they meet on neutral ground. */
const meetingOf = ({ home, away, neutralGround }: Match): string =>
  neutralGround ? `${home.name}在${neutralGround}对阵${away.name}` : `${home.name}主场迎战${away.name}`;

function courseOf(match: Match): string[] {
  const { league, start } = match;
  const head = `${timeText(start, "M月d日")}的${league.name}${roundOf(match)}，${meetingOf(match)}，终场比分${scoreOf(match)}。`;
  // The casts rest on this check alone: sport 2 has a basketball course, anything else is read as
  // football.
  return sportOf(match) === 2
    ? [head, ...quartersOf(match as Match<BasketballCourse>)]
    : [head, ...goalsOf(match as Match<FootballCourse>)];
}

function goalsOf(match: Match<FootballCourse>): string[] {
  const { home, away, course } = match;
  const score = { home: 0, away: 0 };
  const told = course.events.filter(isGoal).map((goal) => {
    const [own, other] = goal.isHome ? (["home", "away"] as const) : (["away", "home"] as const);
    // The lead and the "first goal" flag describe the score before this goal, so the count may go
    // up only afterwards. At 2 to 1 for the home side, an away goal has a lead of 1 - 2 = -1, an
    // equaliser, and the sentence then ends with 2 to 2. `isHome` names the side that gets the
    // goal, for own goals too.
    const text = goalText(goal, match[own], score[own] - score[other], score.home + score.away === 0);
    score[own]++;
    return `第${goal.minute}分钟，${text}，比分${scoreText(score)}`;
  });
  // A second yellow card is told as a red one, since the player leaves the pitch either way.
  const reds = course.events
    .filter(({ kind }) => kind === EventKind.red || kind === EventKind.secondYellow)
    .map(
      ({ minute, player, isHome }) => `${(isHome ? home : away).name}的${player}第${minute}分钟被红牌罚下。`,
    );
  const { topDetail } = footballStatistics(match, endOf(match));
  // The rows are found by their Chinese labels, which must match those of `footballStatistics`
  // exactly: a label that isn't found makes the sentence below throw.
  const [onTarget, corners, possession] = ["射正球门", "角球", "控球率"].map(
    (name) => topDetail.find(({ technicCn }) => technicCn === name)!,
  );
  return [
    told.length > 0 ? `${told.join("；")}。` : "两队都创造了机会，却都没能把球送进球门。",
    reds.join(""),
    `技术统计上，${home.name}射正${onTarget!.homeData}次、角球${corners!.homeData}个，${away.name}射正${onTarget!.guestData}次、角球${corners!.guestData}个，控球率${possession!.homeData}%比${possession!.guestData}%。`,
  ];
}

/** `lead` is by how much the scorer's side led before. */
function goalText({ kind, player }: FootballEvent, team: Team, lead: number, isFirst: boolean): string {
  const what =
    kind === EventKind.ownGoal
      ? `${player}自摆乌龙`
      : kind === EventKind.penalty
        ? `${player}点球命中`
        : `${player}破门`;
  // This has to come before the check for a lead of 0, which the first goal has as well: 0 to 0
  // gives the opening goal, 1 to 1 gives taking the lead. What remains below 0 at the end is -2 or
  // less, so the side only pulls one back.
  if (isFirst) return `${what}，${team.name}首开纪录`;
  if (lead === -1) return `${what}，${team.name}扳平`;
  if (lead === 0) return `${what}，${team.name}取得领先`;
  return lead > 0 ? `${what}，${team.name}扩大优势` : `${what}，${team.name}追回一球`;
}

/** Nobody tells what somebody hasn't done. */
const counted = (count: number, what: string) => (count > 0 ? `${count}${what}` : "");

const quarterNames = ["第一节", "第二节", "第三节", "第四节", "加时"];

function quartersOf(match: Match<BasketballCourse>): string[] {
  const { home, away, course } = match;
  const { points } = course;
  // Both sides need equally many entries, as the away points are looked up by the index of the
  // home points.
  const quarters = points.home.map(
    (own, index) => `${quarterNames[index]}${scoreText({ home: own, away: points.away[index]! })}`,
  );
  const best = (["home", "away"] as const).map((side) => {
    // The two best scorers are told, so each side needs at least two players.
    const [first, second] = playerLines(match, endOf(match), side).sort((a, b) => b.points - a.points);
    return `${match[side].name}方面，${first!.playerName}得到${first!.points}分${counted(first!.rebounds, "个篮板")}${counted(first!.assists, "次助攻")}，${second!.playerName}贡献${second!.points}分。`;
  });
  return [`各节比分（${home.name}在前，${away.name}在后）：${quarters.join("，")}。`, ...best];
}

function beforeMatch(world: World, { match, at }: Story): string[] {
  const { home, away, league, start } = match;
  // A team without a place, for which `placeAt` gives nothing, drops out; the sentence then tells
  // of the other alone.
  const places = [home, away].flatMap((team) => {
    const place = placeAt(world, match, team, at);
    return place
      ? [
          `${team.name}目前排在${place.table}第${place.place}位，${resultsText(place.row.won, place.row.drawn, place.row.lost)}`,
        ]
      : [];
  });
  // Relies on the latest meeting coming first in the list.
  const met = [...calendarMatches(world, match, at)][0];
  return [
    `${league.name}${roundOf(match)}，${meetingOf(match)}，${whenText(start, at)}${timeText(start, "HH:mm")}开赛。`,
    places.length > 0 ? `${places.join("；")}。` : "",
    met
      ? `两队上一次交手是在${timeText(met.start, "M月d日")}，${met.home.name}${scoreOf(met)}${met.away.name}。`
      : "",
  ];
}

/**
 * The matches are those of the home team, so finding the other team on either side is enough,
 * wherever they met. Teams are compared by identity: both calendars' matches must share the same
 * team objects.
 */
const calendarMatches = (world: World, match: Match, at: number): Match[] =>
  lastMatchesOf(world, match, match.home, at, 30).filter(
    ({ home, away }) => home === match.away || away === match.away,
  );

function quoteOf(match: Match, at: number, isOver: boolean): string {
  // The dice depend on the match and not on `at`, so articles about one match at different times
  // don't differ by their seed.
  const dice = new Dice("quote", match.id);
  const team = dice.chance(0.5) ? match.home : match.away;
  const margin = marginOf(match, team);
  // The margin is seen from the side of the chosen team, so a coach whose team lost by one gets a
  // quote from `lost`.
  const said = !isOver ? quotes.before : margin > 0 ? quotes.won : margin < 0 ? quotes.lost : quotes.drawn;
  return `“${dice.pick(said)}”${team.name}主教练${coachOf(team)}在${at < match.start ? "赛前" : "赛后"}发布会上说。`;
}

/** Whom both meet next, after a match. */
function outlookOf(world: World, { match, at }: Story): string {
  if (endOf(match) > at) return "";
  const calendar = sportOf(match) === 2 ? world.basketball : world.football;
  const today = dayOf(at);
  const next = [match.home, match.away].flatMap((team) => {
    const matches: Iterable<Match> = calendar.ofTeam(team, today, today + 16);
    // The search begins with the whole day of the story, so matches that have already started,
    // such as the one just told, must be passed over.
    const [coming] = take(1, matches, ({ start }) => start > at);
    if (!coming) return [];
    const { home, away, league, start } = coming;
    const rival = home === team ? `主场迎战${away.name}` : `做客挑战${home.name}`;
    return [`${team.name}将在${timeText(start, "M月d日")}的${league.name}中${rival}`];
  });
  return next.length > 0 ? `接下来，${next.join("；")}。` : "";
}

/** Narrow enough for a phone. */
function lastFive(world: World, { match, at }: Story): string {
  const row = (cells: string[], tag: string) =>
    `<tr>${cells.map((cell) => `<${tag}>${cell}</${tag}>`).join("")}</tr>`;
  // The heading with a team's name spans all five columns of `row`; a change to the number of
  // cells has to change `colspan` too.
  const results = [match.home, match.away].flatMap((team) => [
    `<tr><th colspan="5">${team.name}</th></tr>`,
    ...lastMatchesOf(world, match, team, at).map((other) => {
      // The score keeps the home team in front, but the result is that of the listed team: a 1 to
      // 2 away win reads 胜.
      const margin = marginOf(other, team);
      const { start, home, away } = other;
      const result = margin > 0 ? "胜" : margin < 0 ? "负" : "平";
      return row([timeText(start, "M.d"), home.name, scoreOf(other), away.name, result], "td");
    }),
  ]);
  return `<table>${row(["日期", "主队", "比分", "客队", "结果"], "th")}${results.join("")}</table>`;
}
