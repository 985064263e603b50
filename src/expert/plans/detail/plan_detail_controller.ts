import { isUsable } from "../../../account/coupons/coupon_models.ts";
import { CouponScene, fetchUsableCoupons } from "../../../account/coupons/coupons_api.ts";
import { ExpertFollows, focusAfter } from "../../../account/follow/follows.ts";
import { PageTrailService } from "../../../core/navigation/page_trail.ts";
import { PageType } from "../../../core/navigation/page_type.ts";
import { Session } from "../../../core/session.ts";
import { Controller } from "../../../kit/controller.ts";
import { showToastMessage } from "../../../kit/toast.ts";
import { openServiceChat } from "../../../pages/chat_pages.ts";
import { openExpert } from "../../../pages/expert_pages.ts";
import { type BuyParams, openPackPurchase, type openPlan } from "../../../pages/plan_pages.ts";
import { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import { LoadedForUser } from "../../../ui/page_states/loaded_for_user.ts";
import { ActivityAlertViewType, showExpertActivityAlert } from "../activity_alert/expert_activity.tsx";
import { BoughtContent } from "../bought_content.ts";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { fetchPlanInfo } from "../plan_api.ts";
import { amountOf } from "../plan_rules.ts";
import { chooseCoupon, noCoupons } from "../sale_terms.ts";

export type PlanArguments = ReturnType<typeof openPlan.read>;

/** The page of one plan. What it costs and how it is paid stands in `plan_purchase.ts`. */
export class PlanDetailController extends Controller {
  readonly scroll = new ScrollController();
  readonly loaded = this.own(
    new LoadedForUser(
      () => this.fetchPlan(),
      () => this.onPlanLoaded(),
    ),
  );
  coupons = noCoupons;
  couponsLoaded: Promise<void> = Promise.resolve();
  /** One tap is one order, whichever button it was on. */
  readonly purchases = this.single();
  /** When the first match begins, in epoch milliseconds. */
  startTime = 0;
  /** The plan itself may still have to come. */
  isPaid = false;
  /** Diamonds were paid here, so that the expert's pack is worth an offer when the user leaves. */
  purchased = false;

  private shown: ExpertPlanModel | null = null;
  private readonly couponLoads = this.latest();

  constructor(readonly args: PlanArguments) {
    super();
  }

  get plan(): ExpertPlanModel | null {
    return this.loaded.data;
  }

  get isFollowingExpert(): boolean {
    return this.plan?.isFocus === 1;
  }

  get buyParams(): BuyParams {
    const { buyParams } = this.args;
    return Object.keys(buyParams).length > 0 ? buyParams : (this.plan?.buyParam ?? {});
  }

  /** Asked anew at every tap: the page may have been open for long. */
  get hasMatchStarted(): boolean {
    return Date.now() >= this.startTime;
  }

  override onInit(): void {
    PageTrailService.recordPage(PageType.planDetail, this.args.planId);
    this.own(
      ExpertFollows.changes.on((change) =>
        this.loaded.change(
          (plan) => plan && { ...plan, isFocus: focusAfter(change, plan.expertId, plan.isFocus) },
        ),
      ),
    );
    this.own(
      Session.whenUserLeaves(() => {
        this.isPaid = false;
        this.purchased = false;
      }),
    );
    // The same plan may be open twice, one page above the other.
    this.own(BoughtContent.changes.on(() => !this.purchases.isRunning && this.loaded.load()));
    void this.loaded.load();
  }

  override onClose(): void {
    PageTrailService.leave(PageType.planDetail, this.args.planId);
  }

  onPaid(): void {
    this.isPaid = true;
    this.notify();
  }

  /** Loads the plan again, which keeps what is shown when that fails, and tells whether the user has it now. */
  async checkIsBought(): Promise<boolean> {
    const wasBought = this.plan?.buy;
    await this.loaded.load();
    const { plan } = this;
    if (plan?.buy && !wasBought && plan.kefuPop) this.after(100, () => this.showActivity(plan));
    return plan?.buy === true;
  }

  /** When the plan comes again as not bought, the order's own reply was wrong: an old one that came twice. */
  async loadPaidContent(): Promise<void> {
    if (Session.hasExpired) {
      await Session.ensureLoggedIn(); // with the login the plan comes anew
      return;
    }
    await this.purchases.run(async () => {
      if ((await this.checkIsBought()) || !this.loaded.isCurrent || !this.plan) return;
      this.isPaid = false;
      this.purchased = false;
      BoughtContent.removePlan(this.plan);
      showToastMessage("没有查到购买记录，请核对余额后重试");
      this.notify();
    });
  }

  async toggleFollowExpert(): Promise<void> {
    if (this.plan) await ExpertFollows.set(this.plan.expertId, !this.isFollowingExpert);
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
      serviceName: plan.expertName,
      serviceLogo: plan.expertLogo,
      from: "expertPlan",
      sourceData: String(plan.planId),
    });
  }

  /** A pack may open this plan. */
  async openPackPay(packId: number): Promise<void> {
    await this.purchases.run(async () => {
      await openPackPurchase({ packId, buyParams: this.buyParams });
      await this.checkIsBought();
    });
  }

  private async fetchPlan() {
    const reply = await fetchPlanInfo(this.args);
    if (reply.success) this.startTime = Date.now() + (reply.data?.startCountdown ?? 0) * 1000;
    return reply;
  }

  private onPlanLoaded(): void {
    const { plan } = this;
    if (plan !== this.shown) {
      this.shown = plan;
      this.couponsLoaded = this.loadCoupons();
    }
    this.notify();
  }

  private async loadCoupons(): Promise<void> {
    const { plan } = this;
    const price = amountOf(plan?.price ?? null);
    const reply = await this.couponLoads.run(async () =>
      plan?.isCanPay && price > 0 && Session.isSignedIn
        ? fetchUsableCoupons({
            otherId: plan.expertId,
            shopId: String(plan.planId),
            scene: CouponScene.plan,
            gold: price,
          })
        : null,
    );
    if (reply === undefined) return;
    this.coupons = chooseCoupon(reply?.data?.filter(isUsable) ?? []);
    this.notify();
  }

  private showActivity({ expertId, planId }: ExpertPlanModel): void {
    void showExpertActivityAlert({ expertId, id: planId, kind: ActivityAlertViewType.plan });
  }
}
