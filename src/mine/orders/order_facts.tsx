/*
 * Lists the facts of one order as pairs of name and value, for the order on the card as well as
 * for the earlier ones in its history. `Fact` drops whatever has no value, so the list can name
 * all the possible facts without asking which apply. Two of them can be tapped: the order number
 * is copied, and the activity of a refundable plan explains its refund rules.
 */
import type { ReactNode } from "react";
import { showRefundPolicy, showVipRefundPolicy } from "../../expert/plans/refund_tips.ts";
import { copyAndSaySo } from "../../ui/copy_and_say_so.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./order_card.module.css";
import { orderTypeOf, type PastOrder, purchaseOf, subscriptionPeriod } from "./order_models.ts";

/** What was paid, when, and for how long. */
export function OrderFacts({ order }: { order: PastOrder }) {
  // Empty for kinds without a period. The end date below depends on it as well, so a plan shows no
  // end even if `endTime` is filled.
  const period = subscriptionPeriod(order);
  // A text in `payInfo` wins. Otherwise the points are formatted; the test is against null, so a
  // price of 0 points still shows. With neither, this is false and the fact disappears.
  const paid = order.payInfo || (order.points !== null && `${formatDecimal2(order.points)}紫钻`);
  return (
    <dl className={styles.facts}>
      <Fact name="订阅">{period}</Fact>
      <Fact name="退款" isRed>
        {order.refundInfo}
      </Fact>
      <Fact name="活动" isRed onTap={isRefundable(order) ? () => showRefundRules(order) : undefined}>
        {order.activityInfo}
      </Fact>
      <Fact name="实付款">{paid}</Fact>
      <Fact name="已优惠" isRed>
        {order.couponInfo}
      </Fact>
      <Fact name="订单编号" onTap={() => copyAndSaySo(order.orderId, "已复制到剪切板")} tapText="复制">
        {order.orderId}
      </Fact>
      <Fact name="下单时间">{order.orderTime}</Fact>
      <Fact name="到期时间">{period && order.endTime}</Fact>
      <Fact name="退款时间" isRed>
        {order.refundTime}
      </Fact>
    </dl>
  );
}

/**
 * With `onTap` the value becomes a button. `tapText` then stands beside it, or a hint icon where
 * there is no such text.
 */
interface FactProps {
  name: string;
  isRed?: boolean;
  onTap?: () => unknown;
  /** What a tap does; without it the tap explains. */
  tapText?: string;
  /** A fact that is not known isn't shown. */
  children: ReactNode;
}

function Fact({ name, isRed, onTap, tapText, children }: FactProps) {
  // An empty text, null and false all count as unknown. This works because each caller passes a
  // single expression as the child.
  if (!children) return null;
  return (
    <div>
      <dt>{name}</dt>
      <dd data-red={isRed}>
        {onTap ? (
          <button type="button" onClick={onTap}>
            {children}
            {tapText ? (
              <span className={styles.tap}>{tapText}</span>
            ) : (
              <AppImage src="assets/images/common/hint_red.png" width={13} />
            )}
          </button>
        ) : (
          children
        )}
      </dd>
    </div>
  );
}

/** Plans whose price comes back when they miss. */
const isRefundable = ({ type, activityInfo }: PastOrder): boolean =>
  orderTypeOf(type) === "plan" && activityInfo.includes("不中退");

/**
 * Reached only for orders that pass `isRefundable`, that is, plans whose activity contains "不中退".
 */
function showRefundRules(order: PastOrder) {
  // The VIP rules are the same for all sports. The others depend on the plan's `sportsId`, with 0
  // when it is missing or no number.
  if (order.activityInfo.includes("VIP")) showVipRefundPolicy();
  else showRefundPolicy(Number(purchaseOf(order, "plan").sportsId) || 0);
}
