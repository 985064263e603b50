import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import type { ExpertPlanModel } from "./models/plan_models.ts";

/** What comes with a plan. */
export const PlanActivity = {
  firstOrderRefund: 1,
  fanRefund: 2,
  vipUnlock: 3,
  refund: 4,
  pointsUnlock: 5,
  vipRefund: 7,
} as const;

/** The activity of a plan: a small picture, and a line about it. */
export interface PlanTagInfoModel {
  image: string;
  text: string;
}

const tag = (name: string, text: string) => ({ image: `assets/images/plan/tag/plan_tag_${name}.png`, text });

/** Null for a plan without an activity, also when the app has what it needs switched off. */
export function planTagInfo(plan: ExpertPlanModel): PlanTagInfoModel | null {
  const { isVipConfigOn, isPointsConfigOn } = Container.find(AppConfigStore);
  switch (plan.activityId) {
    case PlanActivity.firstOrderRefund:
      return tag("tui", "该方案享受首购不中退款");
    case PlanActivity.fanRefund:
      return tag("tui", "该方案享受粉丝不中退款");
    case PlanActivity.refund:
      return tag("tui", "该方案享受不中退款");
    case PlanActivity.vipUnlock:
      return isVipConfigOn ? tag("vip", vipUnlockText(plan)) : null;
    case PlanActivity.pointsUnlock:
      return isPointsConfigOn ? tag("hlg", "什么是紫钻解锁") : null;
    case PlanActivity.vipRefund:
      return isVipConfigOn
        ? tag("vip_tui", `${plan.vip ? "尊贵的VIP会员 " : ""}该方案享受VIP不中退款`)
        : null;
    default:
      return null;
  }
}

/** How many plans a VIP may still open today. */
export const vipUnlocksLeft = ({ vipCntTotal, vipCntUsed }: ExpertPlanModel): number =>
  Math.max(0, vipCntTotal - vipCntUsed);

function vipUnlockText(plan: ExpertPlanModel): string {
  const { inactiveTip, activeTip, expiredTip } = vipFreeTipTexts();
  if (plan.vip) return activeTip.replaceAll("UNLOCK_NUM", String(vipUnlocksLeft(plan)));
  return plan.vipEndTime === "" ? inactiveTip : expiredTip;
}

/** What a VIP, somebody who was one, and everybody else is told about the free unlocks. */
export function vipFreeTipTexts() {
  const texts = configItemJsonMap(Container.find(AppConfigStore).findResource("vip_free_config"));
  const textOr = (name: string, fallback: string) =>
    typeof texts[name] === "string" ? texts[name] : fallback;
  return {
    inactiveTip: textOr("InactiveTip", "开通会员 每日最多免费解锁15篇方案"),
    activeTip: textOr("ActiveTip", "尊贵的VIP会员 今日可免费解锁次数 UNLOCK_NUM"),
    expiredTip: textOr("ExpiredTip", "尊敬的用户 您的VIP会员已到期"),
  };
}
