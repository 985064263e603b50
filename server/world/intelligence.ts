/*
 * Writes the preview of a match, for football and basketball alike. Each exported function passes
 * the Knowledge of its sport to intelligence, which collects the recent form of both teams, asks
 * for the expected score and has writtenAbout compose the texts on each team. What differs between
 * the sports, from vocabulary to the source of absences, sits in the two Knowledge objects, so the
 * shared functions never ask which sport it is.
 */
import { type BasketballCourse, expectedLead, quarterIn } from "./basketball.ts";
import { absentFrom as absentFromBasketball } from "./basketball_players.ts";
import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import { Dice } from "./dice.ts";
import type { FootballCourse } from "./football.ts";
import type { Team } from "./leagues.ts";
import { absentFrom } from "./lineups.ts";
import type { Course, Match } from "./match.ts";
import { goalChances, scoringOf } from "./odds.ts";
import { type Player, positionNames, squadOf } from "./squads.ts";

/** What a sport knows of its matches. */
interface Knowledge<C extends Course> {
  absent: (match: Match<C>, team: Team) => { player: Player; reason: string }[];
  positions: Record<string, string>;
  /** The places in a squad of those who score. */
  attackers: [from: number, to: number];
  /** What the teams score, and how one says that they do, and that others do against them. */
  unit: string;
  verbs: [scored: string, conceded: string];
  /** What the better team may hope for. */
  hope: string;
  /** What speaks for neither side. */
  circumstances: string[];
  /** What the teams are expected to score. */
  expected: (match: Match<C>) => [home: number, away: number];
}

const football: Knowledge<FootballCourse> = {
  absent: absentFrom,
  positions: positionNames,
  attackers: [7, 11],
  unit: "球",
  verbs: ["进", "丢"],
  hope: "不败",
  circumstances: [
    "预计比赛时不会下雨，场地状况良好。",
    "主裁判执法尺度偏松。",
    "两队球员相互熟悉，暗战不会少。",
  ],
  // Rounded to whole goals, so both sides can come out equal, which leads to the forecast of a
  // draw.
  expected: (match) => [
    Math.round(goalChances.tries * scoringOf(match, true)),
    Math.round(goalChances.tries * scoringOf(match, false)),
  ],
};

const basketball: Knowledge<BasketballCourse> = {
  // The basketball source wants the name of a side instead of a team, hence the translation.
  absent: (match, team) => absentFromBasketball(match, team === match.home ? "home" : "away"),
  positions: { PG: "后卫", SG: "后卫", SF: "前锋", PF: "前锋", C: "中锋" },
  attackers: [0, 5],
  unit: "分",
  verbs: ["得", "失"],
  hope: "取胜",
  circumstances: ["裁判组吹罚尺度偏松，对抗会很激烈。", "两队球员相互熟悉，暗战不会少。"],
  expected: (match) => {
    // A lead that rounds to 0 becomes 1, so a draw is never forecast here.
    const lead = Math.round(expectedLead(match)) || 1;
    // Splits the lead around the middle: with 25 as the quarter's second value and a lead of 6,
    // the guests get 97 and the home team 103.
    const away = 4 * quarterIn(match.league)[1] - Math.round(lead / 2);
    return [away + lead, away];
  },
};

/**
 * The time is ignored: the text rests on what happened before the day of the match, so it does not
 * change while the match runs.
 */
export const footballIntelligence = (
  match: Match<FootballCourse>,
  _: number,
  calendar: Calendar<FootballCourse>,
) => intelligence(match, calendar, football);

export const basketballIntelligence = (
  match: Match<BasketballCourse>,
  _: number,
  calendar: Calendar<BasketballCourse>,
) => intelligence(match, calendar, basketball);

/** What the editors write about a match: it follows from how the teams did, and from who is missing. */
function intelligence<C extends Course>(match: Match<C>, calendar: Calendar<C>, known: Knowledge<C>) {
  // The same flag that the head of the football page passes on as info.
  if (!match.intelligence) return undefined;
  const { home, away } = match;
  const dice = new Dice(match.id, "intelligence");
  const [homeForm, awayForm] = [formOf(match, home, calendar), formOf(match, away, calendar)];
  const [homeScore, guestScore] = known.expected(match);
  // At equal scores this names the guests, but the forecast then speaks of a draw and does not use
  // it.
  const favourite = homeScore > guestScore ? home : away;
  return {
    matchId: match.id,
    ...writtenAbout("home", match, homeForm, known),
    ...writtenAbout("guest", match, awayForm, known),
    neutrality: dice.shuffle(known.circumstances).slice(0, dice.int(0, 2)).join("\n"),
    injuryAnalysis: [home, away].some((team) => known.absent(match, team).length > 0)
      ? dice.pick(["缺阵的多是轮换球员，对首发影响有限。", "替补席的厚度会是下半场的关键。"])
      : "两队阵容齐整。",
    matchData: `${home.name}近${homeForm.played}场${resultsIn(homeForm)}，${away.name}近${awayForm.played}场${resultsIn(awayForm)}。`,
    matchForecast:
      homeScore === guestScore
        ? "两队实力接近，平局的可能性不小。"
        : `${favourite.name}更被看好，${known.hope}的可能性更大。`,
    homeScore: String(homeScore),
    guestScore: String(guestScore),
  };
}

/**
 * Sums over the counted matches, from the view of one team. Defeats are not kept; they are what
 * remains of played after won and drawn.
 */
interface Form {
  played: number;
  won: number;
  drawn: number;
  scored: number;
  conceded: number;
}

function formOf<C extends Course>(match: Match<C>, team: Team, calendar: Calendar<C>): Form {
  const form = { played: 0, won: 0, drawn: 0, scored: 0, conceded: 0 };
  // Ends the day before the match, so neither the match itself nor another on its day is counted.
  const dayBefore = dayOf(match.start) - 1;
  for (const { home, calledOff, course } of calendar.ofTeam(team, dayBefore)) {
    // Skipped before counting, so a match called off does not use up one of the five.
    if (calledOff) continue;
    const { final } = course;
    // The final score is kept by home and away; this turns it to the team's own view.
    const [own, other] = home === team ? [final.home, final.away] : [final.away, final.home];
    form.played++;
    form.won += Number(own > other);
    form.drawn += Number(own === other);
    form.scored += own;
    form.conceded += other;
    if (form.played === 5) break;
  }
  return form;
}

/**
 * Five matches with three won and one drawn read "3胜1平1负". Without draws that part is left out.
 */
const resultsIn = ({ played, won, drawn }: Form) =>
  `${won}胜${drawn > 0 ? `${drawn}平` : ""}${played - won - drawn}负`;

function writtenAbout<C extends Course>(
  side: "home" | "guest",
  match: Match<C>,
  form: Form,
  { absent, attackers, positions, unit, verbs: [scored, conceded] }: Knowledge<C>,
) {
  const team = side === "home" ? match.home : match.away;
  // Each team has a dice of its own, so the number of players missing on one side does not alter
  // the texts on the other.
  const dice = new Dice(match.id, team.id, "news");
  const missing = absent(match, team);
  // The end of the range is exclusive: [7, 11] means places 7 to 10 of the squad.
  const star = dice.pick(squadOf(team).slice(...attackers)).name;
  // More than half must be won: three of five will do, two of four will not.
  const isInForm = form.won * 2 > form.played;
  // Form and absences each put one line either here or among the bad points. The ground adds one
  // only if it is not neutral: good for the home team, bad for the guests.
  const good = [
    isInForm && `近${form.played}场取得${form.won}胜，状态出色。`,
    side === "home" && !match.neutralGround && "坐镇主场，有球迷助威。",
    missing.length === 0 && "全队无人伤停，阵容齐整。",
  ];
  const bad = [
    !isInForm && `近${form.played}场${form.won > 0 ? `只赢了${form.won}场` : "未尝胜绩"}，状态一般。`,
    side === "guest" && !match.neutralGround && "客场作战，旅途劳顿。",
    missing.length > 0 && `${missing.map(({ player }) => player.name).join("、")}缺阵。`,
  ];
  const lines = (texts: (string | false)[]) => texts.filter(Boolean).join("\n");
  return {
    [`${side}Favourable`]: lines(good),
    [`${side}UnFavourable`]: lines(bad),
    [`${side}Injury`]: missing
      .map(({ player, reason }) => {
        // A reason that mentions a ban gives "停赛"; whatever else keeps a player out counts as an
        // injury.
        const status = reason.includes("停赛") || reason.includes("禁赛") ? "停赛" : "伤缺";
        // Nobody collects cards for a ban in one match.
        const least = Math.min(status === "停赛" ? 4 : 1, form.played || 1);
        return `${player.name} ${positions[player.position]} 出场${dice.int(least, form.played || 1)}次 (替补) ${status}`;
      })
      .join("\n"),
    [`${side}News`]: lines([
      `场均${scored}${(form.scored / form.played).toFixed(1)}${unit}，${conceded}${(form.conceded / form.played).toFixed(1)}${unit}。`,
      `${star}近期表现抢眼，是进攻的核心。`,
    ]),
  };
}
