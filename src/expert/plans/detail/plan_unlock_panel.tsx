import type { ReactNode } from "react";
import { AppConfigStore } from "../../../core/config/config_store.ts";
import { Container } from "../../../kit/container.ts";
import { useView } from "../../../kit/use_controller.tsx";
import { priceWith } from "../../../pay/coupon_choice.ts";
import { useDiamondUnit } from "../../../pay/diamond_unit.ts";
import { formatDecimal2 } from "../../../ui/format/numbers.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanActivity, planTagInfo } from "../plan_activity.ts";
import { amountOf } from "../plan_rules.ts";
import { showRefundPolicy, showVipRefundPolicy } from "../refund_tips.ts";
import type { PlanDetailController } from "./plan_detail_controller.ts";
import { becomeVip, becomeVipToUnlock, startPlanPurchase, unlockPlanWithFreeView } from "./plan_purchase.ts";
import styles from "./plan_unlock_panel.module.css";
import { isVipActive, isVipExpired, packOfferOf, unlockOfferOf } from "./unlock_offer.ts";

interface PanelProps {
  plan: ExpertPlanModel;
  controller: PlanDetailController;
}

/** What the plan costs, and the ways to open it. */
export function PlanUnlockPanel(props: PanelProps) {
  useView(Container.find(AppConfigStore));
  const offer = unlockOfferOf(props.plan, priceOf(props));
  const bars = {
    vip: VipBar,
    refund: RefundBar,
    vipRefund: VipRefundBar,
    freeView: FreeViewsBar,
    pack: PackOfferBar,
  };
  const Bar = offer === "none" ? null : bars[offer];
  return (
    <section className={styles.panel} data-offer={offer}>
      {Bar && <Bar {...props} />}
      {offer === "freeView" ? <FreeViewRow {...props} /> : <PriceRow {...props} />}
    </section>
  );
}

/** With the coupon that the pay sheet begins with. */
const priceOf = ({ plan, controller }: PanelProps): number =>
  priceWith(amountOf(plan.price), controller.sale.coupons.selected);

function PriceRow({ plan, controller }: PanelProps) {
  const unit = useDiamondUnit();
  const price = priceOf({ plan, controller });
  const oldPrice = amountOf(plan.priceOld ?? plan.price);
  return (
    <div className={styles.row}>
      <span className={styles.price}>
        {formatDecimal2(price)}
        <small>{unit}</small>
      </span>
      {price < oldPrice && (
        <s className={styles.old_price}>
          {formatDecimal2(oldPrice)}
          {unit}
        </s>
      )}
      <span className={styles.buttons}>
        <PayButtons plan={plan} controller={controller} />
      </span>
    </div>
  );
}

function PayButtons({ plan, controller }: PanelProps) {
  const { isVipConfigOn, isPointsConfigOn } = Container.find(AppConfigStore);
  const pay = (kind: "gold" | "dou" | "vip") => () => startPlanPurchase(controller, kind);
  const withDiamonds = <PayButton text="红钻解锁" onTap={pay("gold")} />;
  if (plan.activityId === PlanActivity.pointsUnlock && isPointsConfigOn && plan.points > 0) {
    return (
      <>
        <PayButton text="紫钻解锁" kind="points" onTap={pay("dou")} />
        {withDiamonds}
      </>
    );
  }
  if (plan.activityId === PlanActivity.vipUnlock && isVipConfigOn) {
    return (
      <>
        {isVipActive(plan) ? (
          <PayButton text="VIP解锁" kind="vip" onTap={pay("vip")} />
        ) : (
          <PayButton text="VIP免费" kind="vip" onTap={() => becomeVipToUnlock(controller)} />
        )}
        {withDiamonds}
      </>
    );
  }
  return <PayButton text="立即购买" onTap={pay("gold")} />;
}

interface PayButtonProps {
  text: string;
  kind?: "points" | "vip";
  onTap: () => unknown;
}

const PayButton = ({ text, kind, onTap }: PayButtonProps) => (
  <button type="button" className={styles.pay} data-kind={kind} onClick={onTap}>
    {text}
  </button>
);

function RefundBar({ plan }: PanelProps) {
  return (
    <button type="button" className={styles.bar} onClick={() => showRefundPolicy(plan.sportsId)}>
      <span className={styles.highlight}>{planTagInfo(plan)?.text}</span>
      <AppImage src="assets/images/plan/tag/plan_tips.png" width={14} />
    </button>
  );
}

const VipBar = ({ plan, controller }: PanelProps) => (
  <div className={styles.bar}>
    <span>{planTagInfo(plan)?.text}</span>
    <VipLink plan={plan} controller={controller} />
  </div>
);

const VipRefundBar = ({ plan, controller }: PanelProps) => (
  <div className={styles.bar}>
    <button type="button" className={styles.tips} onClick={showVipRefundPolicy}>
      <span>{planTagInfo(plan)?.text}</span>
      <AppImage src="assets/images/plan/tag/plan_vip_tips.png" width={16} />
    </button>
    <VipLink plan={plan} controller={controller} />
  </div>
);

function VipLink({ plan, controller }: PanelProps): ReactNode {
  if (isVipActive(plan)) return null;
  return (
    <button type="button" className={styles.link} onClick={() => becomeVip(controller)}>
      {isVipExpired(plan) ? "立即续费" : "立即开通"}
      <AppImage src="assets/images/vip/vip_arrow.png" width={14} />
    </button>
  );
}

function PackOfferBar({ plan, controller }: PanelProps) {
  const unit = useDiamondUnit();
  const { pricePerPlan, saving } = packOfferOf(plan, priceOf({ plan, controller }))!;
  return (
    <button type="button" className={styles.bar} onClick={() => controller.openPackPay(plan.pack!.id)}>
      <span>
        当前方案购买套餐，仅需
        <em>
          {pricePerPlan}
          {unit}/篇
        </em>
      </span>
      <span className={styles.link}>
        预计省
        <em>
          {saving}
          {unit}
        </em>
        <AppImage src="assets/images/common/arrow/arrow_right_red.png" width={12} />
      </span>
    </button>
  );
}

const manyViews = 999;

function FreeViewsBar({ plan: { freeCnt, freeCntPerOrder } }: PanelProps) {
  return (
    <div className={styles.bar}>
      {freeCnt > 0 ? (
        <span>
          今日剩余查看次数: <em>{freeCnt > manyViews ? "不限" : `${freeCnt}次`}</em>
        </span>
      ) : (
        <span>
          今日免费次数已用完，解锁任意付费方案可增加<em>{freeCntPerOrder}次</em>
        </span>
      )}
    </div>
  );
}

const FreeViewRow = ({ plan, controller }: PanelProps) => (
  <div className={styles.row}>
    <span className={styles.free}>免费</span>
    <span className={styles.buttons} data-faint={plan.freeCnt < 1}>
      <PayButton text="立即查看" onTap={() => unlockPlanWithFreeView(controller)} />
    </span>
  </div>
);
