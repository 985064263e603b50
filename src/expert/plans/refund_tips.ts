import { AppConfigStore } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import { showConfirmSheet } from "../../ui/dialogs/confirm_sheet.tsx";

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

interface Tips {
  title: string;
  content: string;
}

/** As the editors have written them. Where the name of the entry is its title, it has no heading of its own. */
function editedTips(name: string): Tips {
  const config = Container.find(AppConfigStore);
  const { title = "", content = "" } = config.findConfig(name) ?? config.findResource(name) ?? {};
  return { title: title === name ? "" : title, content };
}

function tipsFor(name: keyof typeof usual, edited = editedTips(name)): Tips {
  return { title: edited.title || usual[name].title, content: edited.content || usual[name].content };
}

/** When the diamonds come back. Plans of several matches (sports 10 and 20) may have rules of their own. */
export function refundTips(sportsId: number): Tips {
  const own = sportsId === 10 || sportsId === 20 ? editedTips("custom_refundPolicy_tips") : null;
  return tipsFor("refundPolicy_tips", own?.content ? own : undefined);
}

const showTips = (tips: Tips) =>
  void showConfirmSheet({ ...tips, cancelText: "取消", confirmText: "知道了" });

export const showRefundPolicy = (sportsId: number): void => showTips(refundTips(sportsId));

export const showVipRefundPolicy = (): void => showTips(tipsFor("vipRefundBuyTips"));
