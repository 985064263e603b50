import { offerExpertSubscription } from "../../../account/follow/expert_subscription.ts";
import { followExperts } from "../../../account/follow/follows.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";
import { wantsRealName } from "../../../core/net/api_response.ts";
import { showFailure } from "../../../core/net/error_text.ts";
import { showToastMessage } from "../../../kit/toast.ts";
import { openVipCentre } from "../../../pages/vip_pages.ts";
import { createOrder } from "../../../pay/pay_api.ts";
import { showLoadingWhile } from "../../../ui/overlay/loading_overlay.tsx";
import { BoughtContent } from "../bought_content.ts";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanActivity, vipFreeTipTexts, vipUnlocksLeft } from "../plan_activity.ts";
import { hasPrice } from "../plan_rules.ts";
import { orderOf, type PlanDetailController } from "./plan_detail_controller.ts";
import { askToBuyAfterStart, askToFollowFirst, askToUnlockAsVip } from "./purchase_questions.ts";
import { isVipActive } from "./unlock_offer.ts";

/** With 红钻, with 紫钻, or with one of a VIP's free unlocks. */
export type MatchPlanPayType = "gold" | "dou" | "vip";

type Page = PlanDetailController;

/** During the match the buttons of the page do their work only after a question. */
async function tapped(page: Page, action: () => Promise<unknown>): Promise<void> {
  const { purchases } = page.sale;
  if (!page.hasMatchStarted || (await purchases.run(askToBuyAfterStart))) await action();
}

const buy = (page: Page, sell: (plan: ExpertPlanModel) => Promise<void>) =>
  page.sale.buy(async (plan) => {
    if (plan.isCanPay === 1 && hasPrice(plan)) await sell(plan);
    else showToastMessage("本方案不可购买");
  });

export const startPlanPurchase = (page: Page, kind: MatchPlanPayType) =>
  tapped(page, () =>
    buy(page, async (plan) => {
      const isStillHere = AppRouter.markPlace();
      const needsFollow = plan.activityId === PlanActivity.fanRefund && !page.isFollowingExpert;
      const follows = needsFollow && (await askToFollowFirst());
      if (follows === undefined) return;
      if (follows && !(await showLoadingWhile(followExperts([plan.expertId])))) return;
      if (!isStillHere()) return;
      await payPlan[kind](page, plan);
      // A buyer who is shown the expert's activity can be asked another time.
      if (follows && isStillHere() && !(page.plan?.buy && page.plan.kefuPop)) void offerExpertSubscription();
    }),
  );

/** A free plan costs one of the day's free views. */
export const unlockPlanWithFreeView = (page: Page) =>
  tapped(page, async () => {
    if (page.plan?.freeCnt === 0) return;
    await buy(page, async (plan) => {
      if (plan.freeCnt === 0) return;
      const reply = await showLoadingWhile(createOrder(orderOf(plan, page.buyParams)));
      const isUnlocked = await finish(page, plan, reply.success, "解锁成功");
      if (!isUnlocked && !wantsRealName(reply)) showFailure(reply);
    });
  });

export const becomeVip = (page: Page) =>
  page.sale.purchases.run(async () => {
    await openVipCentre();
    await page.loaded.load();
  });

export const becomeVipToUnlock = (page: Page) => tapped(page, () => becomeVip(page));

const payPlan: Record<MatchPlanPayType, (page: Page, plan: ExpertPlanModel) => Promise<unknown>> = {
  async gold(page, plan) {
    const end = await page.sale.pay(plan);
    if (end) page.purchased = true;
    if (end === "paid") await finish(page, plan, true, "支付成功");
  },

  async vip(page, plan) {
    // It may have run out since the button was drawn.
    if (!isVipActive(plan)) return showToastMessage(vipFreeTipTexts().expiredTip);
    const left = vipUnlocksLeft(plan);
    if (left === 0) return showToastMessage("VIP解锁次数已用完");
    if (!(await askToUnlockAsVip(left))) return;
    const reply = await showLoadingWhile(requestVipPlanUnlock(String(plan.planId)));
    const isUnlocked = await finish(page, plan, reply.success, "解锁成功");
    if (!isUnlocked) showFailure(reply, page.loaded.isCurrent ? "解锁失败" : "解锁结果待确认，请稍后再试");
  },

  async dou(page, plan) {
    const end = await page.sale.payWithPoints(plan, { goodId: plan.planId, points: plan.points });
    if (end === "paid") await finish(page, plan, true, "支付成功");
  },
};

const requestVipPlanUnlock = (planId: string) =>
  AppNetwork.post("/plan/app-plan-do/vipPlanOrder", { data: { planId } });

/** Looks what the user has now, whatever was heard of the order: its reply may have been lost on the way. */
async function finish(page: Page, plan: ExpertPlanModel, isPaid: boolean, text: string): Promise<boolean> {
  if (isPaid) {
    page.onPaid();
    BoughtContent.addPlan(plan);
    showToastMessage(text);
  }
  const isOpen = (await page.sale.checkIsBought(plan)) === true;
  if (isOpen && !isPaid) {
    BoughtContent.addPlan(plan);
    showToastMessage("该方案已解锁");
  }
  return isPaid || isOpen;
}
