import { listOf, rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { CouponModel } from "./coupon_models.ts";

/** Which coupons a list holds: 1 those still to be used, 0 the others. */
export type CouponListStatus = 0 | 1;

export const loadMyCoupons = (status: CouponListStatus = 1) =>
  AppNetwork.post("/user/usr-coupon-do/myCouponList", {
    model: rowsOf(CouponModel),
    data: { status },
    encrypted: false,
  });

/** Where coupons are asked for, as the backend numbers it. */
export const CouponScene = { plan: 1, pack: 5, outsideOrder: 6, liveRoom: 10 } as const;

export interface CouponPurchase {
  scene: (typeof CouponScene)[keyof typeof CouponScene];
  /** Of the plan's or pack's expert, the order or the room. */
  otherId: string;
  /** Of the plan or pack. */
  shopId?: string;
  /** The price. */
  gold: number;
}

/** The user's coupons, each with whether it can be used for this purchase: for the pay sheet. */
export const fetchUsableCoupons = ({ otherId, shopId, scene, gold }: CouponPurchase) =>
  AppNetwork.post("/user/usr-coupon-do/canUseCouponList", {
    model: listOf(CouponModel),
    data: { otherId, shopId, scene, userId: Session.userId, gold },
    encrypted: false,
    showToast: false, // who pays is asked whether he does without them
  });
