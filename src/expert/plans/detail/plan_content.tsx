import { HtmlContentView } from "../../../ui/html/html_content_view.tsx";
import { UserWatermark } from "../../../ui/watermark.tsx";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { amountOf } from "../plan_rules.ts";
import { TextDivider } from "../text_divider.tsx";
import styles from "./plan_content.module.css";

/** What the expert says to everybody. */
export const PlanAdvert = ({ plan }: { plan: ExpertPlanModel }) => (
  <div className={styles.text}>
    <HtmlContentView html={plan.advert} className={styles.free} />
    {!plan.buy && <TextDivider text="以下文字为解锁内容" />}
  </div>
);

/** What the expert writes about the matches: the summary, and the rest for those who have it. */
export const PlanContentSection = ({ plan }: { plan: ExpertPlanModel }) => (
  <div className={styles.text} data-whole={plan.buy === true}>
    <HtmlContentView html={plan.planSummary} className={styles.free} />
    {plan.buy ? (
      <HtmlContentView html={plan.feeContent} className={styles.paid} />
    ) : (
      <TextDivider text="以下文字为付费内容" isPaid />
    )}
    <UserWatermark />
  </div>
);

/** The text of a free plan shows once it has been opened. */
export function hasContent({ price, buy, planSummary, feeContent }: ExpertPlanModel): boolean {
  return amountOf(price) > 0 ? planSummary !== "" || feeContent !== "" : buy === true;
}
