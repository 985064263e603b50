import type { Backend } from "../backend.ts";
import { pageOf } from "../paging.ts";
import { planItem } from "../past.ts";
import { userPart } from "../users.ts";
import { timeText } from "../world/days.ts";
import { type Expert, experts, findExpert } from "../world/experts.ts";
import { endOf } from "../world/match.ts";
import { portraitOf } from "../world/pictures.ts";
import { PickStatus, type Plan, planStatusAt, recordOf } from "../world/plans.ts";
import type { World } from "../world/world.ts";
import { matchMembers, type Reader, readersOf } from "./plan_rows.ts";
import { sellerOf } from "./plan_sales.ts";

/** How an issue stands; codes of the protocol. */
const IssueState = { running: 1, won: 2, lost: 3 } as const;

const matchesInIssue = 3;
const daysOfIssue = 2;

const boughtOf = userPart("planSheets", () => ({ issues: new Set<number>() }));

const sellsSheets = (expert: Expert): boolean => Number(expert.id) % 3 === 1;
const issueNumberOf = ({ picks }: Plan): number => Math.floor(picks[0]!.match.id / 10_000 / daysOfIssue);

/** The plans of each issue, the newest first. */
function issuesOf(expert: Expert, world: World): [number: number, plans: Plan[]][] {
  if (!sellsSheets(expert)) return [];
  const issues = new Map<number, Plan[]>();
  for (const plan of world.plans.by(expert)) {
    const number = issueNumberOf(plan);
    issues.set(number, [...(issues.get(number) ?? []), plan]);
  }
  return [...issues]
    .sort(([a], [b]) => b - a)
    .map(([number, plans]): [number, Plan[]] => [number, inTurn(plans)])
    .filter(([, plans]) => plans.length > 0);
}

/** Each match begins after the one before it, whose result decides whether it counts. */
function inTurn(plans: Plan[]): Plan[] {
  const chosen: Plan[] = [];
  for (const plan of plans.sort((a, b) => startOf(a) - startOf(b))) {
    const last = chosen.at(-1);
    if (plan.picks.length === 1 && (!last || endOf(last.picks[0]!.match) <= startOf(plan))) chosen.push(plan);
  }
  return chosen.slice(0, matchesInIssue);
}

/** What comes after the first hit isn't needed any more. */
function upToHit(plans: Plan[], now: number): Plan[] {
  const hit = plans.findIndex((plan) => stateOf(plan, now) === IssueState.won);
  return hit < 0 ? plans : plans.slice(0, hit + 1);
}

const issueIdOf = (expert: Expert, number: number): number => number * 100 + (Number(expert.id) % 100);

/** The issue to which a plan belongs; undefined when its expert sells none. */
export const issueWith = (plan: Plan): number | undefined =>
  sellsSheets(plan.expert) ? issueIdOf(plan.expert, issueNumberOf(plan)) : undefined;

/** A series of plans that is sold by issue: it wins with the first of its three plans that hits. The newest first. */
export function planSheetsOf(expert: Expert, { user, world }: Reader) {
  const now = world.now();
  return issuesOf(expert, world).map(([number, plans]) => {
    const stages = upToHit(plans, now).map((plan, index) => ({
      stage: index + 1,
      state: stateOf(plan, now),
      matchBries: plan.picks.map(({ match }) => matchMembers(match, plan.sport, now)),
    }));
    const states = stages.map(({ state }) => state);
    const start = startOf(plans[0]!);
    const issueId = issueIdOf(expert, number);
    return {
      sportsId: expert.sport,
      issue: number % 1000,
      issueId,
      price: expert.price * 1.5 || 12.5,
      buyEndTime: timeText(start),
      canBuy: now < start,
      purchased: user !== null && boughtOf(user).issues.has(issueId),
      issueStage: 1,
      issueState: states.find((state) => state !== IssueState.lost) ?? IssueState.lost,
      list: stages,
    };
  });
}

function findPlanSheet(issueId: number, reader: Reader) {
  const expert = experts.find(({ id }) => Number(id) % 100 === issueId % 100);
  const sheet = expert && planSheetsOf(expert, reader).find((other) => other.issueId === issueId);
  return sheet && { expert, sheet };
}

/** The lists of plan sheets, and their sale. */
export function planSheetEndpoints(backend: Backend): void {
  const { world } = backend;
  const readerOf = readersOf(backend);

  backend.sell("planList", (id, user) => {
    const found = findPlanSheet(Number(id), { user, world });
    if (!found) return undefined;
    const { expert, sheet } = found;
    const { issueId, issue, price, purchased, canBuy } = sheet;
    if (!purchased && !canBuy) return undefined;
    const plans = issuesOf(expert, world).find(([number]) => issueIdOf(expert, number) === issueId)![1];
    return {
      price,
      seller: sellerOf(expert),
      item: { issueId, issue, matchList: plans.flatMap((plan) => planItem(plan, world.now()).matchList) },
      typePath: `/cycle/detail-${issueId}`,
      isBought: purchased,
      deliver: () => boughtOf(user).issues.add(issueId),
    };
  });

  backend.on("/plan/app-plan-list/list", ({ page, pageSize }, caller) => {
    const reader = readerOf(caller);
    const sheets = experts.flatMap((expert) => {
      const issueList = planSheetsOf(expert, reader).slice(0, 2);
      return issueList.length > 0 ? [{ ...sheetRecordOf(expert, world), issueList }] : [];
    });
    // Those that can be bought first.
    sheets.sort(
      (a, b) =>
        Number(b.issueList[0]!.canBuy) - Number(a.issueList[0]!.canBuy) ||
        Number(b.profit) - Number(a.profit),
    );
    return pageOf(sheets, { page, pageSize });
  });
  backend.on("/plan/app-plan-list/listByExpert", ({ expertId }, caller) => {
    const expert = findExpert(expertId);
    const sheets = expert ? planSheetsOf(expert, readerOf(caller)) : [];
    return {
      current: sheets.filter(({ issueState }) => issueState === IssueState.running),
      history: sheets.filter(({ issueState }) => issueState !== IssueState.running),
    };
  });
  backend.on("/plan/app-plan-list/detail", ({ issueId }, caller) => {
    const found = findPlanSheet(issueId, readerOf(caller));
    if (!found) return undefined;
    const { expert, sheet } = found;
    return {
      expertName: expert.name,
      expertLogo: portraitOf(expert),
      planListIssue: { ...sheet, title: `${expert.name}计划单 第${sheet.issue}期` },
    };
  });
}

/** How the issues that are over did: of each, all plans up to the first hit were paid for. */
function sheetRecordOf(expert: Expert, world: World) {
  const now = world.now();
  const issues = issuesOf(expert, world)
    .map(([, plans]) => upToHit(plans, now))
    .filter((plans) => plans.every((plan) => stateOf(plan, now) !== IssueState.running));
  const lost = issues.findIndex((plans) => stateOf(plans.at(-1)!, now) !== IssueState.won);
  const streak = lost < 0 ? issues.length : lost;
  const { returns } = recordOf(issues.flat(), now, Number.POSITIVE_INFINITY);
  return {
    expertId: expert.id,
    expertName: expert.name,
    expertLogo: portraitOf(expert),
    profit: returns.toFixed(1),
    profitN: issues.length,
    tagList: streak > 1 ? [`${streak}期连红`] : [],
  };
}

const startOf = ({ picks }: Plan): number => picks[0]!.match.start;

function stateOf(plan: Plan, now: number): number {
  if (now < endOf(plan.picks[0]!.match)) return IssueState.running;
  return planStatusAt(plan, now) === PickStatus.hit ? IssueState.won : IssueState.lost;
}
