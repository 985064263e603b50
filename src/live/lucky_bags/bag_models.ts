import {
  emptyIfUnreadable,
  type Infer,
  int,
  listOf,
  optional,
  record,
  text,
  unread,
} from "../../core/json/schema.ts";
import { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";

/** What a coupon in a bag is worth. */
export const LiveBagCouponModel = record({
  id: int,
  name: text,
  guide: text,
  /** A `CouponContentType`. */
  type: int,
  /** The amount, and the price from which it counts. */
  p1: text,
  p2: text,
  /** For what it can be used: see `openCouponTarget`. */
  conditionType: int,
  conditionValue: text,
});
export type LiveBagCouponModel = Infer<typeof LiveBagCouponModel>;

export const LiveBagPrizeModel = record({
  id: int,
  coupon: emptyIfUnreadable(optional(LiveBagCouponModel)),
  plan: emptyIfUnreadable(optional(ExpertPlanModel)),
});
export type LiveBagPrizeModel = Infer<typeof LiveBagPrizeModel>;

export const BagType = { luck: 1, speed: 2 } as const;
export const BagStatus = { open: 1, drawn: 2, finished: 3 } as const;

/** Prizes that the host of a live room lets its viewers draw. */
export const ChatBagModel = record({
  id: int,
  roomId: unread(int),
  /** A `BagType`: the prizes of a speed bag go to those who come first. */
  bagType: int,
  /** A `BagStatus`. */
  status: int,
  /** Seconds to the draw, and from then to the end. */
  prizeSecond: int,
  finishSecond: int,
  /** What it takes to join: 1 to follow the host, and a comment to write. */
  needFocus: optional(int),
  needMsg: text,
  /** 1 plans, 2 coupons. */
  prizeType: int,
  prizeId: int,
  prizeList: listOf(LiveBagPrizeModel),
  prizeNum: int,
  joinNum: int,
  /** 1 when the number is shown. */
  prizeNumShow: int,
  joinNumShow: int,
  /** 1 when this user takes part, has won, and has taken what was won. Of more than 1 for `prized` the app knows nothing. */
  join: int,
  prized: int,
  received: int,
});
export type ChatBagModel = Infer<typeof ChatBagModel>;

/** What there is to win. */
export type ChatBagPrizeTaye = "plan" | "coupon" | "unknown";

export const prizeKindOf = ({ prizeType }: ChatBagModel): ChatBagPrizeTaye =>
  prizeType === 1 ? "plan" : prizeType === 2 ? "coupon" : "unknown";

export const wonPrize = ({ prizeList, prizeId }: ChatBagModel): LiveBagPrizeModel | undefined =>
  prizeList.find(({ id }) => id === prizeId);

/** Won, and not taken yet. */
export const isPrizeWaiting = ({ prized, status, received }: ChatBagModel): boolean =>
  prized === 1 && status >= BagStatus.drawn && received === 0;
