import { type AiModuleModel, hasPlayStats } from "../../../expert/plans/models/ai_models.ts";
import { isPast } from "../../../ui/format/deadlines.ts";

/** Leads to where one becomes a VIP, or uses one of the day's free unlocks. */
export type VipAction = "centre" | "unlock";

interface VipOffer {
  message: string;
  button?: { text: string; action: VipAction };
}

/** From so many on nobody counts them. */
const unlimited = 999;

/** What a membership brings the user for this match. */
export function vipOfferOf({ vip, vipEndTime, vipCntTotal, vipCntUsed, view }: AiModuleModel): VipOffer {
  if (isPast(vipEndTime))
    return { message: "尊贵的用户 您的VIP会员已到期", button: { text: "立即续费", action: "centre" } };
  if (!vip) return { message: "开通VIP会员 免费看", button: { text: "立即开通", action: "centre" } };

  const left = vipCntTotal - vipCntUsed;
  if (hasPlayStats(view)) return { message: left > 0 ? "已解锁" : "尊贵的VIP用户 今日VIP解锁机会已使用" };
  if (left <= 0) return { message: "尊贵的VIP用户 今日VIP解锁次数已使用" };
  return {
    message:
      left >= unlimited ? "尊贵的VIP用户 本场比赛可免费查看" : `尊贵的VIP用户 今日可免费解锁${left}场比赛`,
    button: { text: "解锁本场", action: "unlock" },
  };
}
