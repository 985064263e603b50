import type { BasketballCourse } from "./basketball.ts";
import { absentFrom as absentFromBasketball } from "./basketball_players.ts";
import type { Calendar } from "./calendar.ts";
import { dayOf } from "./days.ts";
import { Dice } from "./dice.ts";
import type { FootballCourse } from "./football.ts";
import type { Team } from "./leagues.ts";
import { absentFrom } from "./lineups.ts";
import type { Course, Match } from "./match.ts";
import { type Player, positionNames, squadOf } from "./squads.ts";

/** What a sport knows of its matches. */
interface Knowledge<C extends Course> {
  absent: (match: Match<C>, team: Team) => { player: Player; reason: string }[];
  positions: Record<string, string>;
  /** What the teams score. */
  unit: string;
  /** That the weaker team is expected to score. */
  usual: number;
  /** For so many places between the teams one more is expected of the better one. */
  placesForOne: number;
}

const football: Knowledge<FootballCourse> = {
  absent: absentFrom,
  positions: positionNames,
  unit: "球",
  usual: 1,
  placesForOne: 6,
};

const basketball: Knowledge<BasketballCourse> = {
  absent: (match, team) => absentFromBasketball(match, team === match.home ? "home" : "away"),
  positions: { PG: "后卫", SG: "后卫", SF: "前锋", PF: "前锋", C: "中锋" },
  unit: "分",
  usual: 101,
  placesForOne: 1,
};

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
  if (!match.intelligence) return undefined;
  const { home, away } = match;
  const dice = new Dice(match.id, "intelligence");
  const [homeForm, awayForm] = [formOf(match, home, calendar), formOf(match, away, calendar)];
  const better = home.rank < away.rank ? home : away;
  const lead = Math.ceil(Math.abs(home.rank - away.rank) / known.placesForOne);
  const expected = (team: Team) => String(known.usual + (team === better ? lead : 0));
  return {
    matchId: match.id,
    ...writtenAbout("home", match, homeForm, known),
    ...writtenAbout("guest", match, awayForm, known),
    neutrality: dice
      .shuffle([
        "预计比赛时天气晴朗，场地状况良好。",
        "主裁判执法尺度偏松。",
        "两队球员相互熟悉，暗战不会少。",
      ])
      .slice(0, dice.int(0, 2))
      .join("\n"),
    injuryAnalysis: dice.pick(["缺阵的多是轮换球员，对首发影响有限。", "替补席的厚度会是下半场的关键。"]),
    matchData: `${home.name}近${homeForm.played}场${resultsIn(homeForm)}，${away.name}近${awayForm.played}场${resultsIn(awayForm)}。`,
    matchForecast: `${better.name}整体实力更强，不败的可能性更大。`,
    homeScore: expected(home),
    guestScore: expected(away),
  };
}

interface Form {
  played: number;
  won: number;
  drawn: number;
  scored: number;
  conceded: number;
}

function formOf<C extends Course>(match: Match<C>, team: Team, calendar: Calendar<C>): Form {
  const form = { played: 0, won: 0, drawn: 0, scored: 0, conceded: 0 };
  const dayBefore = dayOf(match.start) - 1;
  for (const { home, calledOff, course } of calendar.ofTeam(team, dayBefore, dayBefore - 30)) {
    if (calledOff) continue;
    const { final } = course;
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

const resultsIn = ({ played, won, drawn }: Form) =>
  `${won}胜${drawn > 0 ? `${drawn}平` : ""}${played - won - drawn}负`;

function writtenAbout<C extends Course>(
  side: "home" | "guest",
  match: Match<C>,
  form: Form,
  { absent, positions, unit }: Knowledge<C>,
) {
  const team = side === "home" ? match.home : match.away;
  const dice = new Dice(match.id, team.id, "news");
  const missing = absent(match, team);
  const star = dice.pick(squadOf(team).slice(1, 5)).name;
  const isInForm = form.won * 2 > form.played;
  const good = [
    isInForm && `近${form.played}场取得${form.won}胜，状态出色。`,
    side === "home" && "坐镇主场，有球迷助威。",
    missing.length === 0 && "全队无人伤停，阵容齐整。",
  ];
  const bad = [
    !isInForm && `近${form.played}场只赢了${form.won}场，状态一般。`,
    side === "guest" && "客场作战，旅途劳顿。",
    missing.length > 0 && `${missing.map(({ player }) => player.name).join("、")}缺阵。`,
  ];
  const lines = (texts: (string | false)[]) => texts.filter(Boolean).join("\n");
  return {
    [`${side}Favourable`]: lines(good),
    [`${side}UnFavourable`]: lines(bad),
    [`${side}Injury`]: missing
      .map(({ player, reason }) => {
        const status = reason.includes("停赛") || reason.includes("禁赛") ? "停赛" : "伤缺";
        return `${player.name} ${positions[player.position]} 出场${dice.int(3, 15)}次 (替补) ${status}`;
      })
      .join("\n"),
    [`${side}News`]: lines([
      `场均得到${(form.scored / form.played).toFixed(1)}${unit}，失去${(form.conceded / form.played).toFixed(1)}${unit}。`,
      `${star}近期表现抢眼，是进攻的核心。`,
    ]),
  };
}
