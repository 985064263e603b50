import type { Backend, Caller } from "../backend.ts";
import { dayOf } from "../world/days.ts";
import { experts } from "../world/experts.ts";
import type { League } from "../world/leagues.ts";
import { portraitOf } from "../world/pictures.ts";
import { type ExpertRecord, hitsText, isOnSale, type Plan, recordOf } from "../world/plans.ts";
import { isFollowing } from "./follows.ts";

interface Ranked {
  /** What the ranking goes by; 0 for those who don't get into it. */
  rank: number;
  show1: string;
  show2: string;
  value: string;
}

const byHits = (record: ExpertRecord): Ranked => ({
  rank: record.hits,
  show1: record.hits.toFixed(0),
  show2: "%",
  value: hitsText(record),
});
const byReturns = ({ returns, count }: ExpertRecord): Ranked => ({
  rank: returns,
  show1: returns.toFixed(0),
  show2: "%",
  value: `近${count}场回报`,
});
const byStreak = (streak: number, record: ExpertRecord): Ranked => ({
  rank: streak < 3 ? 0 : streak,
  show1: String(streak),
  show2: "连红",
  value: hitsText(record),
});

/** Who has written less doesn't stand beside the others: one plan that hits is no art. */
const fewPlans = 3;
/** What counts for the ranking of a league: more than one can look up. */
const leagueDays = 150;
/** How many plans the rules ask for within so many days. */
const fewWithin: Record<number, number> = { 3: 3, 7: 6, 15: 10, [leagueDays]: 5 };

/** Who has done best with his plans. */
export function expertRankings(backend: Backend): void {
  const { world } = backend;

  /** Each expert counts with the `last` plans of these, if there are no fewer than `few`. */
  const rankingOf = (
    plans: Plan[],
    read: (record: ExpertRecord) => Ranked,
    caller: Caller,
    { last, few = fewPlans }: { last?: number; few?: number } = {},
  ) => {
    const now = world.now();
    const user = backend.userOf(caller);
    const liveStateOf = world.rooms.liveStates();
    return experts
      .map((expert) => ({ expert, plans: plans.filter((plan) => plan.expert === expert) }))
      .map(({ expert, plans }) => ({ expert, plans, record: recordOf(plans, now, last) }))
      .map((entry) => ({ ...entry, ranked: read(entry.record) }))
      .filter(({ ranked, record }) => ranked.rank > 0 && record.count >= few)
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
          isFocus: Number(isFollowing(user, expert.id)),
          live: liveStateOf(expert.id),
          ...shown,
        };
      });
  };
  const plansFor = (sportsId: number) => world.plans.published().filter(({ sport }) => sport === sportsId);
  const plansInLeague = (leagueId: number, sportsId: 1 | 2) =>
    (sportsId === 1 ? world.football : world.basketball)
      .between(world.today - leagueDays, world.today + 2)
      .filter(({ league }) => league.id === leagueId)
      .flatMap(({ id }) => world.plans.about(id, sportsId))
      .sort((a, b) => b.published - a.published);
  const leagueOf = ({ picks }: Plan) => picks[0]!.match.league;

  backend.on("/plan/app-rank-do/redRank", ({ red, sportsId }, caller) =>
    rankingOf(
      plansFor(sportsId),
      (record) => byStreak(red === 2 ? record.bestStreak : record.streak, record),
      caller,
    ),
  );
  backend.on("/plan/app-rank-do/hitRank", ({ day, sportsId }, caller) => {
    const plans = plansFor(sportsId);
    if (day === 0) return rankingOf(plans, byHits, caller);
    const isRecent = ({ picks }: Plan) => dayOf(picks[0]!.match.start) > world.today - day;
    const terms = { last: Number.POSITIVE_INFINITY, few: fewWithin[day] };
    return rankingOf(plans.filter(isRecent), byHits, caller, terms);
  });
  backend.on("/plan/app-rank-do/profitRank", ({ planCnt, sportsId }, caller) =>
    rankingOf(plansFor(sportsId), byReturns, caller, { last: planCnt }),
  );
  backend.on("/plan/app-rank-do/leagueRank", ({ sportsId, type, typeKey }, caller) => {
    const plans = plansInLeague(typeKey, sportsId);
    const terms = { last: Number.POSITIVE_INFINITY, few: fewWithin[leagueDays] };
    return rankingOf(plans, type === 2 ? byReturns : byHits, caller, terms);
  });
  backend.on("/plan/app-rank-do/leagues", ({ id }) => {
    // The page opens with a league of which most is on sale: it leaves out who sells nothing.
    const counts = new Map<League, number>();
    for (const plan of plansFor(id)) {
      const league = leagueOf(plan);
      counts.set(league, (counts.get(league) ?? 0) + Number(isOnSale(plan, world.now())));
    }
    const most = Math.max(...counts.values());
    return [...counts]
      .sort(([a], [b]) => a.id - b.id)
      .map(([league, count]) => ({ id: league.id, name: league.name, selected: count === most }));
  });
}
