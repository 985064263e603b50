import type { Backend } from "../backend.ts";
import { planItem } from "../past.ts";
import { userPart } from "../users.ts";
import { timeText } from "../world/days.ts";
import { type Expert, experts } from "../world/experts.ts";
import { endOf } from "../world/match.ts";
import { PickStatus, type Plan, planStatusAt } from "../world/plans.ts";
import type { World } from "../world/world.ts";
import { matchMembers, type Reader } from "./plan_rows.ts";
import { sellerOf } from "./plan_sales.ts";

/** How an issue stands; codes of the protocol. */
export const IssueState = { running: 1, won: 2, lost: 3 } as const;

const matchesInIssue = 3;
const daysOfIssue = 2;

const boughtOf = userPart("planSheets", () => ({ issues: new Set<number>() }));

/** The plans of each issue, the newest first. */
function issuesOf(expert: Expert, world: World): [number: number, plans: Plan[]][] {
  if (Number(expert.id) % 3 !== 1) return [];
  const issues = new Map<number, Plan[]>();
  for (const plan of world.plans.by(expert)) {
    const number = Math.floor(plan.picks[0]!.match.id / 10_000 / daysOfIssue);
    issues.set(number, [...(issues.get(number) ?? []), plan]);
  }
  return [...issues]
    .sort(([a], [b]) => b - a)
    .map(([number, plans]) => [
      number,
      plans.sort((a, b) => startOf(a) - startOf(b)).slice(0, matchesInIssue),
    ]);
}

const issueIdOf = (expert: Expert, number: number): number => number * 100 + (Number(expert.id) % 100);

/** A series of plans that is sold by issue: it wins with the first of its three plans that hits. The newest first. */
export function planSheetsOf(expert: Expert, { user, world }: Reader) {
  const now = world.now();
  return issuesOf(expert, world).map(([number, plans]) => {
    const stages = plans.map((plan, index) => ({
      stage: index + 1,
      state: stateOf(plan, now),
      matchBries: plan.picks.map(({ match }) => matchMembers(match, plan.sport, now)),
    }));
    const states = stages.map(({ state }) => state);
    const won = states.indexOf(IssueState.won);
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
      issueState:
        won >= 0 ? IssueState.won : (states.find((state) => state === IssueState.running) ?? IssueState.lost),
      // What comes after the first hit isn't needed any more.
      list: won >= 0 ? stages.slice(0, won + 1) : stages,
    };
  });
}

export function findPlanSheet(issueId: number, reader: Reader) {
  const expert = experts.find(({ id }) => Number(id) % 100 === issueId % 100);
  const sheet = expert && planSheetsOf(expert, reader).find((other) => other.issueId === issueId);
  return sheet && { expert, sheet };
}

export function sellPlanSheets(backend: Backend): void {
  const { world } = backend;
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
}

const startOf = ({ picks }: Plan): number => picks[0]!.match.start;

function stateOf(plan: Plan, now: number): number {
  if (now < endOf(plan.picks[0]!.match)) return IssueState.running;
  return planStatusAt(plan, now) === PickStatus.hit ? IssueState.won : IssueState.lost;
}
