/*
 * Registers how plans and packs are obtained: as offers that the backend sells, or by a VIP unlock
 * that costs no order. An offer is worked out for one user when it is asked for, and its deliver
 * function then writes to that user's library. Both ways to a plan go through planFor, so they
 * agree on what is available.
 */
import { addDays } from "date-fns";
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { giveCoupon, type Seller } from "../books.ts";
import {
  dailyVipUnlocks,
  freeViewsLeft,
  holdsPack,
  isOpenTo,
  isVip,
  libraryOf,
  vipUnlocksUsed,
} from "../library.ts";
import type { Offer } from "../shop.ts";
import type { User } from "../users.ts";
import type { Expert } from "../world/experts.ts";
import { findPack, packsOf } from "../world/packs.ts";
import { portraitOf } from "../world/pictures.ts";
import { Activity, isOnSale, type Plan } from "../world/plans.ts";
import { renewalGift } from "./plan_rows.ts";

/** The ways to a plan or a pack that one hasn't got yet. */
export function planSales(backend: Backend): void {
  const { world } = backend;

  // Undefined means there is nothing to offer: the id is unknown, or the plan is neither open to
  // the user nor on sale. A plan that is already open is still found after its sale has ended.
  const planFor = (id: unknown, user: User): { plan: Plan; isBought: boolean } | undefined => {
    const plan = world.plans.find(Number(id));
    if (!plan) return undefined;
    const isBought = isOpenTo(user, plan, packsOf(plan.expert), world.now());
    return isBought || isOnSale(plan, world.now()) ? { plan, isBought } : undefined;
  };

  backend.sell("plan", (id, user): Offer | undefined => {
    const found = planFor(id, user);
    if (!found) return undefined;
    const { plan, isBought } = found;
    const { expert, price, points, sport, activity } = plan;
    const now = world.now();
    // The daily limit concerns free plans alone, and one that the user already has can be opened
    // again without using up a view.
    if (!isBought && price === 0 && freeViewsLeft(user, now) === 0)
      throw new Refusal(400, "今日免费次数已用完");
    return {
      price,
      points: activity === Activity.points ? points : undefined,
      seller: sellerOf(expert),
      item: { planId: id, expertId: expert.id, planStatus: "0", sportsId: sport },
      isBought,
      deliver() {
        const library = libraryOf(user);
        library.plans.add(plan.id);
        // A price of 0 is noted under freeViews, any other under orders, with the time at which
        // the offer was made.
        library[price === 0 ? "freeViews" : "orders"].push(now);
      },
    };
  });

  backend.on("/plan/app-plan-do/vipPlanOrder", ({ planId }, caller) => {
    const user = backend.member(caller);
    const now = world.now();
    const found = planFor(planId, user);
    if (!found || found.plan.activity !== Activity.vipUnlock) throw new Refusal(404, "该方案不支持VIP解锁");
    // Comes before the checks of membership and limit, so that a plan one already has never costs
    // another unlock.
    if (found.isBought) throw new Refusal(400, "已购买");
    if (!isVip(user, now)) throw new Refusal(403, "您还不是VIP会员");
    if (vipUnlocksUsed(user, now) >= dailyVipUnlocks) throw new Refusal(400, "今日解锁次数已用完");
    // Nothing is written until every check has passed; a refusal leaves the library as it was.
    libraryOf(user).plans.add(found.plan.id);
    libraryOf(user).vipUnlocks.push(now);
  });

  // A pack's id comes with the number of the duration, as in "3001-2".
  backend.sell("pack", (id, user): Offer | undefined => {
    // "3001-2" gives pack 3001 and its second term, terms[1]. A plain "3001" falls back to the
    // first term, and a number beyond the terms finds none, so there is no offer.
    const [packId, number] = id.split("-").map(Number);
    const pack = findPack(packId!);
    const term = pack?.terms[(number ?? 1) - 1];
    if (!pack || !term) return undefined;
    const { expert, title } = pack;
    const now = world.now();
    const isHeld = holdsPack(user, pack, now);
    const { packs } = libraryOf(user);
    // A pack that is still held is extended from its present end, so no paid days are lost: with
    // 10 days left, a term of 30 ends 40 days from now. Otherwise the term starts now.
    const end = addDays(isHeld ? packs.get(pack.id)! : now, term.days).getTime();
    return {
      price: term.price,
      points: term.price * 10,
      seller: sellerOf(expert),
      item: { packId: pack.id, expertId: expert.id, title, price: term.price, times: `${term.days}天` },
      end,
      deliver() {
        packs.set(pack.id, end);
        // isHeld was settled before this purchase, so a first purchase earns no gift. A renewal at
        // 80 does, one at 79 doesn't.
        if (!isHeld || term.price < renewalGift.min) return;
        const { gold, name, remark } = renewalGift;
        // The 30 days must agree with the remark of renewalGift, which tells them to the user.
        giveCoupon(user, { gold, name, remark, least: 0, end: addDays(now, 30).getTime() });
      },
    };
  });
}

export const sellerOf = (expert: Expert): Seller => ({
  id: expert.id,
  name: expert.name,
  logo: portraitOf(expert),
});
