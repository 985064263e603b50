import { AppConfigStore } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import { showConfirmSheet } from "../../ui/dialogs/confirm_sheet.tsx";
import { isSeries } from "./plan_rules.ts";

const usual = {
  refundPolicy_tips: {
    title: "不中退说明",
    content:
      "方案不中：方案选项首选和次选均不中，则为不中。\n赛果为走和取消不符合不中退条件。\n赛果确认后的半小时内，实付金额自动退款至余额内。",
  },
  vipRefundBuyTips: {
    title: "VIP不中退说明",
    content:
      "VIP解锁本篇方案可享受不中退权益。\n方案不中：方案选项首选和次选均不中，则为不中。\n赛果为走和取消的方案不符合不中退条件。\n比赛赛果确认后的半小时内，实付红钻金额自动退款至红钻余额内\n注：方案不中优惠券不可退还。",
  },
};

/** The editors may have written another text. The title of their entry is the name by which it is found. */
const editedText = (name: string) => Container.find(AppConfigStore).findResource(name)?.content;

function showTips(name: keyof typeof usual, content = editedText(name)) {
  void showConfirmSheet({
    title: usual[name].title,
    content: content || usual[name].content,
    cancelText: "取消",
    confirmText: "知道了",
  });
}

/** When the diamonds come back. Plans of several matches may have rules of their own. */
export function showRefundPolicy(sportsId: number): void {
  const own = isSeries(sportsId) ? editedText("custom_refundPolicy_tips") : "";
  showTips("refundPolicy_tips", own || editedText("refundPolicy_tips"));
}

export const showVipRefundPolicy = (): void => showTips("vipRefundBuyTips");
