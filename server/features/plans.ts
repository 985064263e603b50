/*
 * Answers the app's questions for plans and packs: single pages, the latest plans, those of an
 * expert or a match, and the texts around them. Handlers select plans from the world, filter them
 * and hand them to planRow or planDetail along with the reader made from the caller. Filtering and
 * sorting come before paging, so totals and pages refer to the whole selection. All of it is
 * registered by one call of planEndpoints.
 */
import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import { type PageQuery, pageOf } from "../paging.ts";
import { experts, findExpert } from "../world/experts.ts";
import { findPack, packsOf } from "../world/packs.ts";
import { posterOf } from "../world/pictures.ts";
import { Activity, PickStatus, type Plan, planStatusAt } from "../world/plans.ts";
import { readersBy } from "../world/stories.ts";
import { hasLabel, type LabelFilter } from "./expert_homes.ts";
import { followsOf } from "./follows.ts";
import { hasActivity, packDetail, packRow, planDetail, planRow, readersOf } from "./plan_rows.ts";

/** Which of the latest plans the app wants; codes of the protocol. */
const PlanSearch = { free: 5, ofHosts: 15 };

interface PlanQuery {
  /**
   * 5 asks for free plans, 15 for those of experts who are live. Other values, or none, don't
   * narrow the list.
   */
  searchType?: number;
  /** 0 stands for both. */
  sportsId?: number;
  /**
   * Compared with the league of a plan's first match; 0 or nothing stands for all leagues.
   */
  leagueId?: number;
}

/** What experts write, and what can be read of it. */
export function planEndpoints(backend: Backend): void {
  const { world } = backend;
  const readerOf = readersOf(backend);
  // Asks the clock on every call, so a plan leaves the open ones by itself as time passes.
  const isOpen = (plan: Plan) => planStatusAt(plan, world.now()) === PickStatus.open;

  // total counts the whole selection, rows holds just the requested page, and planRow runs for
  // those rows alone.
  const rowsOf = (plans: Plan[], page: PageQuery, caller: Caller) => ({
    total: plans.length,
    rows: pageOf(plans, page).map((plan) => planRow(plan, readerOf(caller))),
  });

  planTexts(backend);

  backend.on("/plan/app-plan-do/planInfo", ({ planId }, caller) => {
    const plan = world.plans.find(Number(planId));
    if (!plan) throw new Refusal(404, "方案不存在或已下架");
    return planDetail(plan, readerOf(caller));
  });
  backend.on("/plan/app-plan-do/planList", ({ ids }: { ids: string }, caller) =>
    ids.split(",").flatMap((id) => {
      // Ids that aren't found are dropped without an error, and the rest keep the order in which
      // they were asked for.
      const plan = world.plans.find(Number(id));
      return plan ? planRow(plan, readerOf(caller)) : [];
    }),
  );
  backend.on(
    "/plan/app-plan-do/lastPlanHot",
    ({ data, ...page }: PageQuery & { data: PlanQuery }, caller) => {
      const { searchType, sportsId, leagueId } = data;
      // False unless hosts are wanted, which turns the last filter off. Otherwise it is a lookup
      // made once for this request and asked for each expert.
      const liveStateOf = searchType === PlanSearch.ofHosts && world.rooms.liveStates();
      const plans = world.plans
        .published()
        .filter(({ sport }) => !sportsId || sport === sportsId)
        .filter(({ picks }) => !leagueId || picks[0]!.match.league.id === leagueId)
        .filter(({ price }) => searchType !== PlanSearch.free || price === 0)
        .filter(({ expert }) => !liveStateOf || liveStateOf(expert.id) > 0);
      // Sends the bare rows, without the total that the other paged lists include.
      return rowsOf(plans.filter(isOpen), page, caller).rows;
    },
  );
  backend.on("/plan/app-plan-do/lastPlanFocus", ({ sportsId }, caller) => {
    const followed = followsOf(backend.member(caller)).experts;
    const plans = world.plans.published().filter((plan) => isOpen(plan) && followed.has(plan.expert.id));
    // Without a sportsId, each sport is compared with itself, so both pass.
    const ofSport = plans.filter(({ sport }) => sport === (sportsId ?? sport));
    // The request sends no page, so this is always the first one with up to 50 plans, while total
    // still counts them all.
    return rowsOf(ofSport, { page: 1, pageSize: 50 }, caller);
  });

  // The plans of one expert: those for matches to come, and those before.
  const byExpert = ({
    expertId,
    leagueId,
    ...filter
  }: LabelFilter & { expertId: string; leagueId?: number }) => {
    const expert = findExpert(expertId);
    const plans = expert ? world.plans.by(expert) : [];
    // What remains of the filter goes to hasLabel. As elsewhere here, the league is that of the
    // first pick, even if a plan has several.
    return plans.filter(
      (plan) => hasLabel(plan, filter) && (!leagueId || plan.picks[0]!.match.league.id === leagueId),
    );
  };
  backend.on("/plan/app-plan-do/expertLastPlan", (filter, caller) =>
    byExpert(filter)
      .filter(isOpen)
      .map((plan) => planRow(plan, readerOf(caller))),
  );
  // Uses the opposite of the test in expertLastPlan, so at a given moment a plan of the expert
  // appears in one of the two lists and not in both.
  backend.on("/plan/app-plan-do/planHistory", ({ data, ...page }, caller) =>
    rowsOf(
      byExpert(data).filter((plan) => !isOpen(plan)),
      page,
      caller,
    ),
  );

  /** With a `figure`, those for which it is highest come first. */
  const ofMatch = (
    list: string,
    belongs: (plan: Plan) => boolean,
    figure: (plan: Plan) => number = () => 0,
  ) =>
    backend.on(`/plan/app-plan-match-do/${list}`, ({ data, ...page }, caller) => {
      // The app may send the sport as text, as in "1". Anything that isn't 2 counts as 1.
      const sport = Number(data.sportsId) === 2 ? 2 : 1;
      const plans = world.plans.about(Number(data.matchId), sport).filter(belongs);
      // filter has made a new array, so sorting in place doesn't disturb the world's own list.
      // Without a figure every comparison gives 0, and the stable sort keeps the order as it was.
      return rowsOf(
        plans.sort((a, b) => figure(b) - figure(a)),
        page,
        caller,
      );
    });
  // The figures belong to the expert, not to the plan, so two plans of one expert rank equally.
  const returnsOf = ({ expert }: Plan) => world.plans.recordOf(expert).returns;
  const streakOf = ({ expert }: Plan) => world.plans.recordOf(expert).streak;
  // Sorted by the same count of readers that planRow sends as pv, so the order agrees with what
  // the rows show.
  ofMatch(
    "matchPlan",
    ({ price }) => price > 0,
    ({ published, readers }) => readersBy(world.now(), published, readers),
  );
  ofMatch(
    "matchPlanVip",
    ({ activity }) => activity === Activity.vipUnlock || activity === Activity.vipRefund,
  );
  ofMatch("matchPlanUnion", ({ picks }) => picks.length > 1);
  ofMatch("matchPlanFree", ({ price }) => price === 0);
  // Returns of exactly 100 are included.
  ofMatch("matchPlanBack", (plan) => returnsOf(plan) >= 100, returnsOf);
  // The same threshold as for the streak tag, so every row in this list carries one.
  ofMatch("matchPlanRed", (plan) => streakOf(plan) > 1, streakOf);

  // The request's data is the id itself here, not an object that contains it.
  backend.on("/plan/app-pack/packDetail", (id: number | string, caller) => {
    const pack = findPack(Number(id));
    if (!pack) throw new Refusal(404, "套餐不存在或已下架");
    return packDetail(pack, readerOf(caller));
  });
  backend.on("/plan/app-pack/packListByExpert", ({ expertId }, caller) => {
    const expert = findExpert(expertId);
    // An unknown expert gives an empty list, whereas an unknown pack above is refused.
    return expert ? packsOf(expert).map((pack) => packRow(pack, readerOf(caller))) : [];
  });
}

const json = JSON.stringify;

function planTexts(backend: Backend): void {
  // The content and href members are JSON inside strings, hence the calls of json. The origin is
  // put before the poster's path because the configuration carries full addresses of images.
  backend.configure((origin) => ({
    app_start: [
      {
        title: "plan_tips",
        content: json({ title: "温馨提示", text: "方案内容仅代表专家个人观点，供参考，请理性阅读。" }),
      },
      {
        title: "pack_tips",
        content: json({ text: "套餐内容由专家本人更新，到期后不再更新，请留意有效期。" }),
      },
      {
        title: "pack_buy_tips",
        content: json({ title: "购买说明", text: "购买后立即生效。如有疑问，请联系客服。" }),
      },
    ],
    // What an expert gives to those who have bought something.
    expert_activity_alert: experts.filter(hasActivity).map(({ id }) => ({
      button: id,
      imgUrl:
        origin +
        posterOf({
          title: "购买专享礼",
          text: "专家礼券，去看看",
          art: "wrapped-gift",
          hue: 5,
          width: 280,
          height: 300,
        }),
      href: json({ path: "/my/coupons" }),
    })),
  }));
}
