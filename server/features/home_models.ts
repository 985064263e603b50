/*
 * Answers the request for the model tab with four blocks and configures the menu that leads to the
 * web pages of the models. For a request, today's matches in hot leagues are read once, put into
 * two orders, by surprise and by published plans, and then turned into rows. What a row reveals
 * depends on the caller, since access is checked for each of two models. The pictures are made
 * once on loading and shared by the blocks and the menu.
 */
import type { Backend } from "../backend.ts";
import type { User } from "../users.ts";
import { footballBets } from "../world/bets.ts";
import { dayOf } from "../world/days.ts";
import type { FootballCourse } from "../world/football.ts";
import { type Match, phaseOf, publishedPlans } from "../world/match.ts";
import { menuPictureOf } from "../world/pictures.ts";
import {
  advantage,
  distribution,
  isOpenTo,
  lastReadings,
  type Reading,
  readingOf,
  statisticsOf,
} from "./match_models.ts";
import { matchMembers } from "./plan_rows.ts";

const json = JSON.stringify;

const modelPictures = {
  advantage: menuPictureOf("bullseye", 352),
  upsets: menuPictureOf("snowflake", 205),
  distribution: menuPictureOf("bar-chart", 265),
  cycle: menuPictureOf("spiral-calendar", 30),
};

/** From so many stars on the model warns. */
const warningLevel = 4;

/** What the models find about the matches of today, for the tab 模型. It shows the first of each list, their pages all. */
export function homeModelEndpoints(backend: Backend): void {
  const { world } = backend;

  backend.on("/ai/app/moduleIndex", (_, caller) => {
    const user = backend.userOf(caller);
    const now = world.now();
    // A match is read from the first of its bets, and the `!` relies on there being one. Matches
    // called off are dropped before that, so they appear in none of the lists.
    const today = world.football
      .on(dayOf(now))
      .filter(({ league, calledOff }) => league.hot && !calledOff)
      .map((match) => ({ match, reading: readingOf(match, footballBets(match)[0]!, now) }));
    // The position in this array is the sort key: 0 before, 1 in play, 2 over. A phase missing
    // here would get -1 and move to the front.
    const phases = ["before", "inPlay", "over"];
    const phase = ({ match }: (typeof today)[number]) => phases.indexOf(phaseOf(match, now));
    // The phase decides first and the figure only among equals: a match in play with surprise 0.9
    // still stands behind one not yet begun with 0.2. `toSorted` copies, so both orders start from
    // the same `today`.
    const aheadFirst = (figure: (entry: (typeof today)[number]) => number) =>
      today.toSorted((a, b) => phase(a) - phase(b) || figure(b) - figure(a));
    const bySurprise = aheadFirst(({ reading }) => reading.surprise);
    const byPlans = aheadFirst(({ match }) => publishedPlans(match, now));
    const warnings = bySurprise.filter(({ reading }) => reading.level >= warningLevel);
    const last = lastReadings(world.football, footballBets, world);
    const right = last.filter(({ isRight }) => isRight).length;
    // A block on upsets succeeds when the reading fails, so `onUpset` turns the result round:
    // `isRight` false gives `false !== true`, a hit. For a match that is not over, `false` is
    // spread, which adds no members.
    const rows = (list: typeof today, { onUpset = false } = {}) =>
      list.map(({ match, reading }) => ({
        ...modelRow(match, reading, user),
        ...(reading.isOver && resultMembers(reading.isRight !== onUpset)),
      }));
    // The first two blocks split the same past readings between them: of 20 with 13 right, the
    // first reports 13 and the second 20 - 13 = 7.
    return [
      {
        type: 11,
        name: "优势SP",
        logo: modelPictures.advantage,
        msg1: `${warnings.length}场`,
        msg2: String(last.length),
        msg3: String(right),
        list: rows(warnings),
      },
      {
        type: 1,
        name: "搏冷精选",
        logo: modelPictures.upsets,
        msg1: `近${last.length}场`,
        msg2: `中${last.length - right}场`,
        list: rows(bySurprise, { onUpset: true }),
      },
      { type: 9, name: "方案分布", logo: modelPictures.distribution, list: rows(byPlans) },
      { type: 101, name: "三场计划", logo: modelPictures.cycle, msg1: "三场不中", msg2: "返还实付钻" },
    ];
  });

  // The handler above uses this constant and `resultMembers` before their declarations, which
  // works as long as it is first called after this whole function has run. A surprise of 0.374
  // goes out as the text `37`. `planCnt` is absent, not empty, for a user to whom the distribution
  // is closed.
  const modelRow = (match: Match<FootballCourse>, { level, surprise }: Reading, user: User | null) => {
    const now = world.now();
    const plans = world.plans.about(match.id, 1);
    return {
      ...matchMembers(match, 1, now),
      level,
      aiIndex: String(Math.round(100 * surprise)),
      isOpen: Number(isOpenTo(user, match, advantage, now)),
      planTotal: plans.length,
      ...(isOpenTo(user, match, distribution, now) && { planCnt: statisticsOf(plans) }),
    };
  };

  const resultMembers = (isHit: boolean) => ({
    hit: Number(isHit),
    aiResult: isHit ? "命中赛果" : "未命中赛果",
  });

  // `page` is taken out of the entry so that it is not sent by itself; it goes behind the `#` of
  // an address that starts with the origin handed to this callback.
  backend.configure((origin) => ({
    app_home_ai_menu: [
      { title: "优势SP", page: "/model/pv/list", imgUrl: modelPictures.advantage },
      { title: "搏冷精选", page: "/model/cool/list", imgUrl: modelPictures.upsets },
      { title: "方案分布", page: "/model/expertPlan/list", imgUrl: modelPictures.distribution },
      { title: "三场计划", page: "/cycle/list-zq", imgUrl: modelPictures.cycle },
    ].map(({ page, ...entry }) => ({
      ...entry,
      href: json({ path: "/customModel", arguments: { url: `${origin}/h5/#${page}?from=app` } }),
      needLogin: 1,
    })),
  }));
}
