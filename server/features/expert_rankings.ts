import type { Backend, Caller } from "../backend.ts";
import { experts } from "../world/experts.ts";
import { portraitOf } from "../world/pictures.ts";
import { type ExpertRecord, isOnSale, type Plan, recordOf } from "../world/plans.ts";
import { followsOf } from "./follows.ts";

interface Ranked {
  /** What the ranking goes by. */
  rank: number;
  show1: string;
  show2: string;
  value: string;
}

const byHits = ({ hits, count }: ExpertRecord): Ranked => ({
  rank: hits,
  show1: hits.toFixed(0),
  show2: "%",
  value: `近${count}中${Math.round((hits * count) / 100)}`,
});
const byReturns = ({ returns, count }: ExpertRecord): Ranked => ({
  rank: returns,
  show1: returns.toFixed(0),
  show2: "%",
  value: `近${count}场回报`,
});

/** Who has done best with the plans that one can look up. */
export function expertRankings(backend: Backend): void {
  const { world } = backend;

  const rankingOf = (plans: Plan[], read: (record: ExpertRecord) => Ranked, { userId }: Caller) => {
    const now = world.now();
    const user = userId === null ? undefined : backend.users.find(userId);
    const followed = user ? followsOf(user).experts : new Set<string>();
    return experts
      .map((expert) => ({ expert, plans: plans.filter((plan) => plan.expert === expert) }))
      .map(({ expert, plans }) => ({ expert, plans, record: recordOf(plans, now) }))
      .filter(({ record }) => record.count > 0 && record.hits > 0)
      .map((entry) => ({ ...entry, ranked: read(entry.record) }))
      .sort((a, b) => b.ranked.rank - a.ranked.rank || b.record.count - a.record.count)
      .slice(0, 50)
      .map(({ expert, plans, ranked: { rank: _, ...shown } }, index) => {
        const onSale = plans.filter((plan) => isOnSale(plan, now)).length;
        return {
          index: index + 1,
          expertId: expert.id,
          userName: expert.name,
          userLogo: portraitOf(expert),
          cnt: onSale,
          isSale: Number(onSale > 0),
          isFocus: Number(followed.has(expert.id)),
          ...shown,
        };
      });
  };

  backend.on("/plan/app-rank-do/leagueRank", ({ sportsId, type, typeKey }, caller) => {
    const plans = world.plans
      .published()
      .filter(({ sport, picks }) => sport === sportsId && picks[0]!.match.league.id === typeKey);
    return rankingOf(plans, type === 2 ? byReturns : byHits, caller);
  });
}
