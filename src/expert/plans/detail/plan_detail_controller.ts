import { CouponScene } from "../../../account/coupons/coupons_api.ts";
import { ExpertFollows } from "../../../account/follow/follows.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { PageTrailService } from "../../../core/navigation/page_trail.ts";
import { PageType } from "../../../core/navigation/page_type.ts";
import { Session } from "../../../core/session.ts";
import { Controller } from "../../../kit/controller.ts";
import type { StackRoute } from "../../../kit/page_stack.ts";
import { showToastMessage, showUnlessTold } from "../../../kit/toast.ts";
import { Unasked } from "../../../kit/unasked.ts";
import { openServiceChat } from "../../../pages/chat_pages.ts";
import { openExpert } from "../../../pages/expert_pages.ts";
import { type BuyParams, openPackPurchase, type PlanArguments } from "../../../pages/plan_pages.ts";
import { ForSale } from "../../../pay/for_sale.ts";
import { saleContext } from "../../../pay/order_source.ts";
import { type PayOrderRequest, PayOrderType } from "../../../pay/pay_types.ts";
import { steadyNow } from "../../../platform/steady_clock.ts";
import { KeptCurrent } from "../../../ui/kept_current.ts";
import { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import { showLoadingWhile } from "../../../ui/overlay/loading_overlay.tsx";
import { ActivityAlertViewType, showExpertActivityAlert } from "../activity_alert/expert_activity.tsx";
import { BoughtContent } from "../bought_content.ts";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { fetchPlanInfo } from "../plan_api.ts";
import { amountOf } from "../plan_rules.ts";

/** Replies that took longer tell a later start: one that differs by less is the same, and the countdown stays. */
const slackMs = 5_000;

/** By user and plan, since a plan may be open twice, one page above the other. */
const activitiesShown = new Set<string>();

/** The page of one plan. How it is paid stands in `plan_purchase.ts`. */
export class PlanDetailController extends Controller {
  readonly scroll = new ScrollController();
  readonly sale = this.own(
    new ForSale<ExpertPlanModel>(
      {
        fetch: () => this.fetchPlan(),
        isBought: ({ buy }) => buy === true,
        tellHeHasIt: (plan) => {
          BoughtContent.addPlan(plan);
          showToastMessage("该方案已解锁");
        },
        order: (plan) => (plan.isCanPay === 1 ? orderOf(plan, this.buyParams) : null),
        coupons: ({ expertId, planId, isCanPay, price }) =>
          isCanPay && amountOf(price) > 0
            ? { scene: CouponScene.plan, otherId: expertId, shopId: String(planId), gold: amountOf(price) }
            : null,
      },
      () => this.onLoaded(),
    ),
  );
  readonly current = this.own(new KeptCurrent(() => this.reload()));
  /** When the first match begins, by `steadyNow`. */
  startTime = 0;
  /** The plan itself may still have to come. */
  isPaid = false;
  /** Diamonds were paid here, so that the expert's pack is worth an offer when the user leaves. */
  purchased = false;
  /** The plan has come here as not bought. */
  private wasLocked = false;

  constructor(
    readonly args: Required<PlanArguments>,
    private readonly route: StackRoute,
  ) {
    super();
  }

  get loaded() {
    return this.sale.loaded;
  }

  get plan(): ExpertPlanModel | null {
    return this.sale.item;
  }

  get isFollowingExpert(): boolean {
    return this.plan !== null && ExpertFollows.has(this.plan.expertId, this.plan.isFocus);
  }

  get buyParams(): BuyParams {
    const { buyParams } = this.args;
    return Object.keys(buyParams).length > 0 ? buyParams : (this.plan?.buyParam ?? {});
  }

  /** Asked anew at every tap: the page may have been open for long. */
  get hasMatchStarted(): boolean {
    return steadyNow() >= this.startTime;
  }

  override onInit(): void {
    PageTrailService.recordPage(PageType.planDetail, this.args.planId);
    this.own(
      Session.whenUserLeaves(() => {
        this.isPaid = false;
        this.purchased = false;
      }),
    );
    // The same plan may be open twice, one page above the other.
    this.own(BoughtContent.purchases.on(() => this.reload()));
    this.own(AppRouter.stack.changes.on(() => this.welcomeBuyer()));
    this.own(BoughtContent.welcomes.on((expertId) => this.onWelcomed(expertId)));
    void this.loaded.load();
  }

  override onClose(): void {
    PageTrailService.leave(PageType.planDetail, this.args.planId);
  }

  onPaid(): void {
    this.isPaid = true;
    this.notify();
  }

  /** When the plan comes again as not bought, the order's own reply was wrong: an old one that came twice. */
  async loadPaidContent(): Promise<void> {
    if (Session.hasExpired) {
      await Session.ensureLoggedIn(); // with the login the plan comes anew
      return;
    }
    await this.sale.purchases.run(async () => {
      const { plan } = this;
      if (!plan || (await showLoadingWhile(this.sale.checkIsBought(plan, this.fetchPlan())))) return;
      if (!this.loaded.isCurrent) return showUnlessTold("加载失败，请稍后再试");
      this.isPaid = false;
      this.purchased = false;
      BoughtContent.removePlan(plan);
      showToastMessage("没有查到购买记录，请核对余额后重试");
      this.notify();
    });
  }

  /** Who was sent here to buy something stays here. */
  openExpertHome(): void {
    if (!this.plan || Object.keys(this.buyParams).length > 0) return;
    const { expertId, sportsId } = this.plan;
    void openExpert({ expertId, sportsId });
  }

  openPrivateChat(): void {
    const { plan } = this;
    if (!plan) return;
    void openServiceChat({
      serviceId: plan.csServiceId,
      pageTitle: plan.expertName,
      from: "expertPlan",
      sourceData: String(plan.planId),
    });
  }

  /** A pack may open this plan. */
  async openPackPay(packId: number): Promise<void> {
    await this.sale.purchases.run(async () => {
      const { plan } = this;
      await openPackPurchase({ packId, buyParams: this.buyParams });
      if (plan) await this.sale.checkIsBought(plan);
    });
  }

  /** What is being paid for stays as it is, with its coupons. */
  private reload(): void {
    if (!this.sale.purchases.isRunning) void this.loaded.load();
  }

  private onLoaded(): void {
    if (this.plan) {
      BoughtContent.learnPlan(this.plan);
      this.wasLocked ||= !this.plan.buy;
      this.welcomeBuyer();
    }
    this.notify();
  }

  /** Who has got the plan meanwhile, in whatever way, is shown the expert's activity once nothing lies above the page. */
  private welcomeBuyer(): void {
    this.after(100, () => {
      const { plan } = this;
      if (!this.wasLocked || !plan?.buy || !this.route.isTop) return;
      this.wasLocked = false;
      const activity = `${Session.userId} ${plan.planId}`;
      if (!plan.kefuPop || activitiesShown.has(activity)) return;
      activitiesShown.add(activity);
      this.showActivity(plan);
    });
  }

  /** A pack is one purchase, whatever it opens. */
  private onWelcomed(expertId: string): void {
    const { plan } = this;
    if (plan?.expertId === expertId && BoughtContent.hasPackFor(plan)) this.wasLocked = false;
  }

  private async fetchPlan() {
    const { expertId, planId, sportsId } = this.args;
    const reply = await fetchPlanInfo({ expertId, planId, sportsId });
    const startTime = steadyNow() + (reply.data?.startCountdown ?? 0) * 1000;
    if (reply.success && Math.abs(startTime - this.startTime) > slackMs) this.startTime = startTime;
    return reply;
  }

  private showActivity({ expertId, planId }: ExpertPlanModel): void {
    void Unasked.run(() =>
      showExpertActivityAlert({ expertId, id: planId, kind: ActivityAlertViewType.plan }),
    );
  }
}

export function orderOf({ planId, price, priceOld }: ExpertPlanModel, buyParams: BuyParams): PayOrderRequest {
  const { params, kefuId } = saleContext(buyParams);
  return {
    type: PayOrderType.plan,
    price: amountOf(price),
    oldPrice: amountOf(priceOld),
    params: { planId, id: planId, gold: price, ...params },
    kefuId,
  };
}
