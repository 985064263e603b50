import { useEffect, useState } from "react";
import { ExpertFollowButton, PrivateMessageButton } from "../../../account/follow/expert_buttons.tsx";
import { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { useRoute } from "../../../kit/page_stack_view.tsx";
import { Unasked } from "../../../kit/unasked.ts";
import { useBackGuard } from "../../../kit/use_back_guard.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { ShareButton } from "../../../media/share/share_button.tsx";
import type { PlanArguments } from "../../../pages/plan_pages.ts";
import { CommonAppBar } from "../../../ui/bars/common_app_bar.tsx";
import { ExpertAvatarImage } from "../../../ui/images/logo_images.tsx";
import { PageBannerSlot } from "../../../ui/marketing/page_banner_slot.tsx";
import { LoadedView } from "../../../ui/page_states/loaded_view.tsx";
import { OutdatedNotice } from "../../../ui/page_states/outdated_notice.tsx";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import { ExpertActivityAlertButton } from "../activity_alert/activity_alert_button.tsx";
import { ActivityAlertViewType } from "../activity_alert/expert_activity.tsx";
import { PlanCard } from "../cards/plan_card.tsx";
import { FloatingLiveBadge } from "../floating_live_badge.tsx";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { useResourceNote } from "../resource_note.ts";
import { PlanDetailSection } from "./locked_plan_countdown.tsx";
import { PackRebuyOffer } from "./pack_rebuy_offer.tsx";
import { offerPackOnLeave } from "./pack_upsell.tsx";
import { hasContent, PlanAdvert, PlanContentSection } from "./plan_content.tsx";
import { PlanDetailController } from "./plan_detail_controller.ts";
import { PlanDetailHeader } from "./plan_detail_header.tsx";
import styles from "./plan_detail_page.module.css";
import { PlanOptionsView } from "./plan_options_view.tsx";
import { PlanUnlockPanel } from "./plan_unlock_panel.tsx";

/** One plan: what it is about, what the expert has picked, and the ways to buy it. */
export function PlanDetailPage(args: Required<PlanArguments>) {
  const route = useRoute();
  const controller = useController(PlanDetailController, () => new PlanDetailController(args, route));
  // Who has paid for a plan is told once of the pack that would have been cheaper.
  useBackGuard((way) => way === "elsewhere" || !controller.purchased || !offerPackOnLeave(controller));
  const { plan, loaded, scroll } = controller;
  const hasMissingContent = plan !== null && controller.isPaid && !plan.buy;
  const isForSale = plan !== null && plan.isCanPay === 1 && !plan.buy && !controller.isPaid;
  return (
    <div ref={useKeptCurrent(controller.current)} className={styles.page}>
      <PlanDetailBar controller={controller} />
      <OutdatedNotice failures={plan ? loaded.failures : 0} />
      <LoadedView of={loaded} scroll={scroll} emptyText="该方案已下架">
        {(shown) => (
          <div className={styles.content} data-above-panel={isForSale || hasMissingContent}>
            <PlanSections plan={shown} controller={controller} />
          </div>
        )}
      </LoadedView>
      {plan !== null && plan.payRoomId > 0 && (
        <FloatingLiveBadge expertId={plan.expertId} roomId={plan.payRoomId} />
      )}
      {isForSale && <PlanUnlockPanel plan={plan} controller={controller} />}
      {hasMissingContent && (
        <button type="button" className={styles.reload} onClick={() => controller.loadPaidContent()}>
          方案已解锁，点击加载内容
        </button>
      )}
      {plan?.kefuPop && plan.buy && (
        <ExpertActivityAlertButton
          expertId={plan.expertId}
          id={plan.planId}
          kind={ActivityAlertViewType.plan}
        />
      )}
    </div>
  );
}

/** Once the head of the plan has gone, its expert stands in the bar. */
function PlanDetailBar({ controller }: { controller: PlanDetailController }) {
  const isPastHead = useIsScrolledPast(controller, 150);
  const { plan } = controller;
  const showsExpert = isPastHead && plan !== null;
  const title = showsExpert ? (
    <button type="button" className={styles.expert} onClick={() => controller.openExpertHome()}>
      <ExpertAvatarImage src={plan.expertLogo} diameter={26} />
      <span>{plan.expertName}</span>
    </button>
  ) : (
    "方案详情"
  );
  const actions = (
    <>
      {showsExpert && (
        <div className={styles.actions}>
          {plan.csServiceId !== 0 && (
            <PrivateMessageButton small onTap={() => controller.openPrivateChat()} />
          )}
          <ExpertFollowButton small expertId={plan.expertId} recorded={plan.isFocus} />
        </div>
      )}
      <ShareButton />
    </>
  );
  return <CommonAppBar title={title} actions={actions} />;
}

function useIsScrolledPast({ scroll }: PlanDetailController, top: number): boolean {
  const [isPast, setPast] = useState(false);
  useEffect(() => {
    const list = scroll.element!;
    const look = () => setPast(list.scrollTop >= top);
    list.addEventListener("scroll", look, { passive: true });
    return () => list.removeEventListener("scroll", look);
  }, [scroll, top]);
  return isPast;
}

function PlanSections({ plan, controller }: { plan: ExpertPlanModel; controller: PlanDetailController }) {
  const [pack] = plan.packList;
  const tips = useResourceNote("plan_tips");
  return (
    <>
      <PageBannerSlot page={MarketingPositionTag.plan} target={plan.expertId} className={styles.banner} />
      <PlanDetailHeader plan={plan} controller={controller} />
      {pack && <PackRebuyOffer pack={pack} onTap={() => controller.openPackPay(pack.id)} />}
      {plan.planTitle2 !== "" && <p className={styles.subtitle}>{plan.planTitle2}</p>}
      <PlanOptionsView plan={plan} />
      <section className={styles.texts}>
        {plan.advert !== "" && <PlanAdvert plan={plan} />}
        {hasContent(plan) && <PlanContentSection plan={plan} />}
        {plan.buy === false && (
          <PlanDetailSection
            plan={plan}
            startTime={controller.startTime}
            onStart={() => Unasked.run(() => controller.loaded.load())}
          />
        )}
      </section>
      {tips !== "" && <p className={styles.tips}>{tips}</p>}
      <OtherPlansSection plans={plan.hotPlanList} />
    </>
  );
}

function OtherPlansSection({ plans }: { plans: readonly ExpertPlanModel[] }) {
  if (plans.length === 0) return null;
  return (
    <section className={styles.others}>
      <h2>其它方案</h2>
      {plans.map((plan) => (
        <PlanCard key={plan.planId} plan={plan} />
      ))}
    </section>
  );
}
