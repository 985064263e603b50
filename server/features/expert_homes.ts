/*
 * Supplies an expert's home page: the profile, the results by league and the published articles,
 * plus a banner entry in the configuration. The profile counts from one list of the expert's
 * plans, and shows the first four of the records that leagueTopItem gives in full. hasLabel
 * decides what a label covers; it is exported, so lists of plans can follow the same rule as the
 * counts.
 */
import type { Backend } from "../backend.ts";
import { pageOf } from "../paging.ts";
import { type Expert, findExpert } from "../world/experts.ts";
import type { League } from "../world/leagues.ts";
import { packsOf } from "../world/packs.ts";
import { leagueLogoOf, portraitOf, rankingBanner } from "../world/pictures.ts";
import { hitsText, PickStatus, type Plan, planStatusAt } from "../world/plans.ts";
import { ArticleKind } from "../world/publications.ts";
import { isFollowing } from "./follows.ts";
import { packRow, type Reader, readersOf } from "./plan_rows.ts";
import { planSheetsOf } from "./plan_sheets.ts";

/** What the app names of a label when it asks for the plans behind it. */
export interface LabelFilter {
  /** 0 stands for both. */
  sportsId?: number;
  /** 1 for plans about several matches, 2 for those about one. */
  groupType?: number;
  /**
   * Only the id of the free plans narrows the choice; other ids leave it as it is.
   */
  labelId?: number;
}

const freePlans = 2;

/**
 * A filter that is missing or 0 lets everything through. A plan with three picks has groupType 1,
 * one with a single pick 2.
 */
export const hasLabel = ({ sport, picks, price }: Plan, { sportsId, groupType, labelId }: LabelFilter) =>
  (!sportsId || sport === sportsId) &&
  (!groupType || groupType === (picks.length > 1 ? 1 : 2)) &&
  (labelId !== freePlans || price === 0);

/** Who an expert is, and what there is besides plans and packs. */
export function expertHomeEndpoints(backend: Backend): void {
  const { world } = backend;
  const readerOf = readersOf(backend);

  backend.configure((origin) => ({
    expert_marketing: [
      {
        button: "expertHome",
        classId: "expert_marketing",
        content: JSON.stringify({ expertIds: ["1001"], height: 72, margin: [8, 0, 8, 8] }),
        imgUrl: origin + rankingBanner,
        href: JSON.stringify({ path: "/expert/expertrank" }),
        title: "看看专家战绩榜",
      },
    ],
  }));

  backend.on("/user/app-user-home/userInfo", ({ id }, caller) => {
    const expert = findExpert(id);
    return expert && profileOf(expert, readerOf(caller));
  });
  backend.on("/user/app-user-home/leagueTopItem", ({ id }) => {
    const expert = findExpert(id);
    return expert ? leagueRecords(world.plans.by(expert), world.now()) : [];
  });
  // Everything besides `data` is taken as paging, and rows are made just for the articles of that
  // page.
  backend.on("/info/app-publish-do/listWithUserHome", ({ data, ...page }) => {
    const expert = findExpert(data.expertId);
    const articles = expert ? world.publications.by(expert, data.type) : [];
    return pageOf(articles, page).map((article) => world.publications.rowOf(article));
  });
}

function profileOf(expert: Expert, reader: Reader) {
  const { user, world } = reader;
  const { id, name, introduction, fans, sport, isNew } = expert;
  const now = world.now();
  const plans = world.plans.by(expert);
  const count = (filter: LabelFilter) => plans.filter((plan) => hasLabel(plan, filter)).length;
  const packs = packsOf(expert);
  const room = world.rooms.ofExpert(id);
  const recent = world.plans.recordOf(expert);
  const { streak } = recent;
  // A streak of 1 gets no tag; one of 3 gives 3连红.
  const streaks = streak > 1 ? [`${streak}连红`] : [];
  const record = recent.hits >= 50 ? [hitsText(recent)] : [];
  // The same number serves both sports; the one that isn't the expert's gets 0.
  const single = count({ groupType: 2 });
  // `live` is the room's status plus one, so 0 stays free for an expert without a room. An odd id
  // doubles as `csServiceId`, as with 1001, while an even one gives 0.
  return {
    expertId: id,
    userId: `9${id}`,
    userName: name,
    userLogo: portraitOf(expert),
    introduction,
    fansCnt: isNew ? 0 : fans,
    csServiceId: Number(id) % 2 ? Number(id) : 0,
    isFocus: Number(isFollowing(user, id)),
    tagList: [...streaks, ...record, ...(isNew ? [] : [expert.style])],
    leagueTop: leagueRecords(plans, now).slice(0, 4),
    plan: Number(plans.length > 0),
    labelList: labelsOf(sport, plans),
    planFootSingleCnt: sport === 1 ? single : 0,
    planBasketSingleCnt: sport === 2 ? single : 0,
    planGroupCnt: count({ groupType: 1 }),
    isPlanList: Number(planSheetsOf(expert, reader).length > 0),
    planListCnt: planSheetsOf(expert, reader).length,
    packCnt: packs.length,
    packList: packs.map((pack) => packRow(pack, reader)),
    isVideo: Number(world.publications.by(expert, ArticleKind.video).length > 0),
    isArticle: Number(world.publications.by(expert, ArticleKind.text).length > 0),
    live: room ? room.status + 1 : 0,
    room: room && { roomId: room.liveId, status: room.status },
  };
}

/**
 * The free label carries the id that hasLabel tests for; labels 11 and 12 come without a count.
 */
function labelsOf(sport: 1 | 2, plans: readonly Plan[]) {
  const free = plans.filter(({ price }) => price === 0).length;
  return [
    { id: 1, type: 0, name: "全部", cnt: plans.length, isDefault: 1 },
    { id: 11, type: sport, name: sport === 1 ? "足球单场" : "篮球单场" },
    { id: 12, type: 9, name: "串关" },
    { id: freePlans, type: 0, name: "免费", cnt: free },
  ];
}

/** How the expert's plans did in each league, the best first. */
function leagueRecords(plans: readonly Plan[], now: number) {
  const byLeague = new Map<League, { count: number; hits: number; sport: number }>();
  for (const plan of plans) {
    // A plan with several picks may span leagues, so it is treated as open and skipped by the next
    // line, like a plan without a result yet.
    const status = plan.picks.length === 1 ? planStatusAt(plan, now) : PickStatus.open;
    if (status !== PickStatus.hit && status !== PickStatus.missed) continue;
    const { league } = plan.picks[0]!.match;
    const record = byLeague.get(league) ?? { count: 0, hits: 0, sport: plan.sport };
    record.count++;
    if (status === PickStatus.hit) record.hits++;
    byLeague.set(league, record);
  }
  // Leagues with fewer than half hits are dropped: 2 of 5 goes, 3 of 5 stays as 60%. The order
  // follows the number of hits, not the ratio, so 6 of 10 stands before 3 of 3. A record begins
  // with its first settled plan, so the division has a `count` of at least 1.
  return [...byLeague]
    .filter(([, { count, hits }]) => hits * 2 >= count)
    .sort(([, a], [, b]) => b.hits - a.hits)
    .map(([league, { count, hits, sport }]) => ({
      leagueId: league.id,
      leagueName: league.name,
      leagueLogo: leagueLogoOf(league),
      sportsId: sport,
      content: `${count}篇`,
      hitRatio: `${Math.round((hits / count) * 100)}%`,
    }));
}
