import { addDays, subDays } from "date-fns";
import type { Order } from "./books.ts";
import { Dice } from "./world/dice.ts";
import { type Expert, experts } from "./world/experts.ts";
import { packsOf } from "./world/packs.ts";
import { portraitOf } from "./world/pictures.ts";
import { PickStatus, type Plan, pickStatusAt, planStatusAt } from "./world/plans.ts";
import { createWorld } from "./world/world.ts";

/** The evenings, so many days ago, on which the user watched football and bought plans. */
const evenings = [95, 67, 39, 12, 3];
const hour = 3_600_000;

type Enter = (change: number, memo: string, payType: string, time: number) => void;

/** What there is to write into a user's books. */
interface OpenBooks {
  orders: Order[];
  diamonds: Enter;
  points: Enter;
}

/** Months in which a user bought plans and packs, and diamonds whenever they ran out. */
export function livePast({ orders, diamonds, points }: OpenBooks): void {
  const world = createWorld();
  const dice = new Dice("past purchases");
  let balance = 0;

  const enter = (expert: Expert, time: number, order: Partial<Order> & Pick<Order, "type" | "item">) => {
    const seller = { id: expert.id, name: expert.name, logo: portraitOf(expert) };
    orders.unshift({ id: `${time}${orders.length}`, time, seller, payInfo: "", couponInfo: "", ...order });
  };
  const pay = (price: number, memo: string, time: number): string => {
    if (balance < price) {
      const amount = dice.pick([200, 500]);
      diamonds(amount, "充值", dice.pick(["微信支付", "支付宝"]), time - 60_000);
      balance += amount;
    }
    diamonds(-price, memo, "钻支付", time);
    balance -= price;
    return `${price}钻`;
  };

  points(300, "注册奖励", "", subDays(world.now(), 99).getTime());
  for (const ago of evenings) {
    const matches = world.football.on(world.today - ago).filter((match) => match.plans > 0);
    const plans = matches.flatMap(
      (match) => world.plans.about(match.id, 1).find(({ price }) => price > 0) ?? [],
    );
    for (const [place, plan] of plans.slice(0, 5).entries()) {
      const time = plan.picks[0]!.match.start - hour + (place * 97 + 41) * 1_000;
      const item = planItem(plan, world.now());
      // The first of one evening was paid with 紫钻, which he had just won.
      if (ago === 39 && plan === plans[0]) {
        points(plan.points, "竞猜奖励", "", subDays(time, 1).getTime());
        points(-plan.points, "兑换方案", "", time);
        enter(plan.expert, time, { type: 1, item, points: plan.points });
      } else enter(plan.expert, time, { type: 1, item, payInfo: pay(plan.price, "购买方案", time) });
    }
    // A pack that was renewed each month, and has ended some hours ago: his messages tell of it.
    if (ago < 30) continue;
    const expert = experts[0]!;
    const pack = packsOf(expert).find(({ type }) => type === 1)!;
    const { days, price } = pack.terms.find((term) => term.days === 30)!;
    const time = subDays(world.now(), ago - (ago % 30)).getTime() - 10 * hour;
    const item = { packId: pack.id, expertId: expert.id, title: pack.title, price, times: `${days}天` };
    const end = addDays(time, days).getTime();
    enter(expert, time, { type: 2, item, end, payInfo: pay(price, "购买套餐", time) });
  }
  // On every day of the year there is enough left for a pack.
  if (balance < 300) diamonds(500, "充值", "微信支付", subDays(world.now(), 2).getTime());
}

/** What 我的订单 tells of a plan. */
export const planItem = (plan: Plan, now: number) => ({
  planId: plan.id,
  expertId: plan.expert.id,
  sportsId: plan.sport,
  planStatus: String(planStatusAt(plan, now)),
  matchList: plan.picks.map((pick) => {
    const { match, bet, picks } = pick;
    const isOver = pickStatusAt(pick, now) !== PickStatus.open;
    return {
      matchId: match.id,
      title: `${match.league.name} ${match.home.name} vs ${match.away.name}`,
      playTypeName: bet.name,
      playInfoList: picks.map((id, index) => ({
        code: index === 0 ? "首选" : "次选",
        name: bet.options.find(({ i }) => i === id)!.n,
        win: Number(isOver && id === bet.result),
      })),
    };
  }),
});
