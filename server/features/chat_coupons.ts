/*
 * Shows users a gift coupon and lets them take it once. Both endpoints work on the same record per
 * user: preSendInfo starts the period for claiming, and couponPick refuses whoever has no running
 * period or has already taken the gift.
 */
import { addDays, addMinutes } from "date-fns";
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { giveCoupon } from "../books.ts";
import { userPart } from "../users.ts";
import { timeText } from "../world/days.ts";

/** What the service gives away in its conversations, and until when each user can take it. */
const gifts = {
  9001: { gold: 10, least: 30, name: "客服专享立减券", days: 7 },
  9002: { gold: 5, least: 0, name: "无门槛立减券", days: 3 },
};
type Gift = keyof typeof gifts;

const giftsOf = userPart("service_gifts", () => ({
  until: new Map<number, number>(),
  taken: new Set<number>(),
}));

const notClaimed = 0;
const claimed = 1;
const expired = 2;
const claimMinutes = 90;

/** Coupons that users take from a conversation. */
export function chatCouponEndpoints(backend: Backend): void {
  const findGift = (id: unknown) => {
    const gift = gifts[id as Gift];
    if (!gift) throw new Refusal(404, "优惠券不存在");
    return gift;
  };

  backend.on("/user/mgr-coupon/preSendInfo", (id: number, caller) => {
    const { gold, least, name, days } = findGift(id);
    const { until, taken } = giftsOf(backend.member(caller));
    // The first look sets the end and later looks keep it, so asking again doesn't prolong the 90
    // minutes.
    const end = until.get(id) ?? addMinutes(Date.now(), claimMinutes).getTime();
    until.set(id, end);
    return {
      id,
      type: 2,
      name,
      p1: String(gold),
      p2: least > 0 ? String(least) : "",
      guide: "购买方案、套餐可用",
      days,
      status: taken.has(id) ? claimed : end < Date.now() ? expired : notClaimed,
      expireTime: timeText(end),
    };
  });

  backend.on("/user/usr-coupon-do/couponPick", (id: number, caller) => {
    const user = backend.member(caller);
    const { gold, least, name, days } = findGift(id);
    const { until, taken } = giftsOf(user);
    if (taken.has(id)) throw new Refusal(400, "您已领取过该优惠券");
    // Without an earlier look the end counts as 0, which is long past, so the claim is refused as
    // expired.
    if ((until.get(id) ?? 0) < Date.now()) throw new Refusal(400, "优惠券已过期");
    taken.add(id);
    // The coupon's own days run from the claim, not from the first look: 9001 lasts 7 days from
    // here.
    const end = addDays(Date.now(), days).getTime();
    giveCoupon(user, { gold, least, name, remark: "购买方案、套餐可用", end });
  });
}
