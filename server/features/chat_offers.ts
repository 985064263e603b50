/*
 * Backs the cards in conversations: gift coupons that are shown and then claimed, and the details
 * of a plan sheet. A gift has to be looked at before it can be claimed, since preSendInfo stores
 * the deadline that couponPick checks. The claimed coupon goes straight into the user's books.
 */
import { addDays, addMinutes } from "date-fns";
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { booksOf } from "../books.ts";
import { userPart } from "../users.ts";
import { timeText } from "../world/days.ts";
import { portraitOf } from "../world/pictures.ts";
import { findPlanSheet, sellPlanSheets } from "./plan_sheets.ts";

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

/** What the cards in conversations are about. */
export function chatOfferEndpoints(backend: Backend): void {
  sellPlanSheets(backend);
  const findGift = (id: unknown) => {
    // The cast checks nothing at run time; an unknown id finds no gift here and is refused below.
    const gift = gifts[id as Gift];
    if (!gift) throw new Refusal(404, "优惠券不存在");
    return gift;
  };

  backend.on("/user/mgr-coupon/preSendInfo", (id: number, caller) => {
    const { gold, least, name, days } = findGift(id);
    const { until, taken } = giftsOf(backend.member(caller));
    const end = until.get(id) ?? addMinutes(Date.now(), claimMinutes).getTime();
    until.set(id, end);
    // Having taken the gift counts before the deadline, so a claimed card doesn't turn to expired
    // after 90 minutes.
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
    if ((until.get(id) ?? 0) < Date.now()) throw new Refusal(400, "优惠券已过期");
    taken.add(id);
    const { coupons } = booksOf(user);
    // The newest coupon stands first. Its id is one above the highest: 8 after 3 and 7, and 1 for
    // an empty list, where the 0 keeps Math.max from giving -Infinity.
    coupons.unshift({
      id: Math.max(0, ...coupons.map((coupon) => coupon.id)) + 1,
      gold,
      least,
      name,
      remark: "购买方案、套餐可用",
      created: Date.now(),
      end: addDays(Date.now(), days).getTime(),
      isUsed: false,
    });
  });

  backend.on("/plan/app-plan-list/detail", ({ issueId }, caller) => {
    const found = findPlanSheet(issueId, { user: backend.userOf(caller), world: backend.world });
    if (!found) return undefined;
    const { expert, sheet } = found;
    // The title comes after the spread, so it replaces a title that the sheet may bring along.
    return {
      expertName: expert.name,
      expertLogo: portraitOf(expert),
      planListIssue: { ...sheet, title: `${expert.name}计划单 第${sheet.issue}期` },
    };
  });
}
