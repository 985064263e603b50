import type { Backend } from "../backend.ts";
import type { User } from "../users.ts";
import { dayOf } from "../world/days.ts";
import { Dice } from "../world/dice.ts";
import type { FootballCourse } from "../world/football.ts";
import { type Match, phaseOf } from "../world/match.ts";
import { menuPictureOf } from "../world/pictures.ts";
import { advantage, distribution, isOpenTo, statisticsOf } from "./match_models.ts";
import { matchMembers } from "./plan_rows.ts";

const json = JSON.stringify;

const modelPictures = {
  advantage: menuPictureOf("bullseye", 352),
  upsets: menuPictureOf("snowflake", 205),
  distribution: menuPictureOf("bar-chart", 265),
  cycle: menuPictureOf("spiral-calendar", 30),
};

/** What the models find about the matches of today, for the tab 模型. */
export function homeModelEndpoints(backend: Backend): void {
  const { world } = backend;

  backend.on("/ai/app/moduleIndex", (_, caller) => {
    const user = backend.userOf(caller);
    const today = world.football.on(dayOf(world.now())).filter((match) => match.league.hot);
    const ahead = today.filter((match) => phaseOf(match, world.now()) === "before");
    const [first, second, third, fourth] = [...ahead, ...today.filter((match) => !ahead.includes(match))];
    const rows = (matches: (Match<FootballCourse> | undefined)[]) =>
      matches.flatMap((match) => (match ? [modelRow(match, user)] : []));
    return [
      {
        type: 11,
        name: "优势SP",
        logo: modelPictures.advantage,
        msg1: "3场",
        msg2: "5",
        msg3: "5",
        list: rows([first, second]),
      },
      {
        type: 1,
        name: "搏冷精选",
        logo: modelPictures.upsets,
        msg1: "近7场",
        msg2: "中4场",
        list: rows([third, fourth]),
      },
      { type: 9, name: "方案分布", logo: modelPictures.distribution, list: rows([first]) },
      { type: 101, name: "三场计划", logo: modelPictures.cycle, msg1: "三场不中", msg2: "返还实付钻" },
    ];
  });

  const modelRow = (match: Match<FootballCourse>, user: User | null) => {
    const now = world.now();
    const dice = new Dice("model", match.id);
    const isOver = phaseOf(match, now) === "over";
    const isHit = isOver && dice.int(0, 2) > 0;
    const plans = world.plans.about(match.id, 1);
    const isOpen = isOpenTo(user, match, advantage, now);
    return {
      ...matchMembers(match, 1, now),
      level: dice.int(1, 5),
      aiIndex: `${dice.int(60, 98)}`,
      isOpen: Number(isOpen),
      hit: Number(isHit),
      ...(isOver && { aiResult: isHit ? "命中赛果" : "未命中赛果" }),
      planTotal: plans.length,
      ...(isOpenTo(user, match, distribution, now) && { planCnt: statisticsOf(plans) }),
    };
  };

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
