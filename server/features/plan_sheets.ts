import { timeText } from "../world/days.ts";
import type { Expert } from "../world/experts.ts";
import { endOf } from "../world/match.ts";
import { PickStatus, type Plan, planStatusAt } from "../world/plans.ts";
import { matchMembers, type Reader } from "./plan_rows.ts";

/** How an issue stands; codes of the protocol. */
export const IssueState = { running: 1, won: 2, lost: 3 } as const;

const matchesInIssue = 3;
const daysOfIssue = 2;

/** A series of plans that is sold by issue: it wins with the first of its three plans that hits. The newest first. */
export function planSheetsOf(expert: Expert, { world }: Reader) {
  if (Number(expert.id) % 3 !== 1) return [];
  const now = world.now();
  const issues = new Map<number, Plan[]>();
  for (const plan of world.plans.by(expert)) {
    const number = Math.floor(plan.picks[0]!.match.id / 10_000 / daysOfIssue);
    issues.set(number, [...(issues.get(number) ?? []), plan]);
  }
  return [...issues]
    .sort(([a], [b]) => b - a)
    .map(([number, plans]) => {
      const stages = plans
        .sort((a, b) => startOf(a) - startOf(b))
        .slice(0, matchesInIssue)
        .map((plan, index) => ({
          stage: index + 1,
          state: stateOf(plan, now),
          matchBries: plan.picks.map(({ match }) => matchMembers(match, plan.sport, now)),
        }));
      const states = stages.map(({ state }) => state);
      const won = states.indexOf(IssueState.won);
      const start = startOf(plans[0]!);
      return {
        sportsId: expert.sport,
        issue: number % 1000,
        issueId: number * 100 + (Number(expert.id) % 100),
        price: expert.price * 1.5 || 12.5,
        buyEndTime: timeText(start),
        canBuy: now < start,
        purchased: false,
        issueStage: 1,
        issueState:
          won >= 0
            ? IssueState.won
            : (states.find((state) => state === IssueState.running) ?? IssueState.lost),
        // What comes after the first hit isn't needed any more.
        list: won >= 0 ? stages.slice(0, won + 1) : stages,
      };
    });
}

const startOf = ({ picks }: Plan): number => picks[0]!.match.start;

function stateOf(plan: Plan, now: number): number {
  if (now < endOf(plan.picks[0]!.match)) return IssueState.running;
  return planStatusAt(plan, now) === PickStatus.hit ? IssueState.won : IssueState.lost;
}
