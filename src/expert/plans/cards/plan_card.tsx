import { useState } from "react";
import { Session } from "../../../core/session.ts";
import { openExpert } from "../../../pages/expert_pages.ts";
import { openPlan } from "../../../pages/plan_pages.ts";
import { Analytics } from "../../../platform/analytics.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanBlock } from "./plan_block.tsx";
import styles from "./plan_card.module.css";
import { PlanExpertHeader } from "./plan_expert_header.tsx";

interface PlanCardProps {
  plan: ExpertPlanModel;
  /** On the expert's own page: without its author, but with all that is said about the plan. */
  expertPageMode?: boolean;
  /** By what the list is sorted: see `hitRateStat`. */
  statKind?: number;
  /** For what a list does about a tap besides opening the plan. */
  onTap?: () => void;
}

/** A plan in a list, with the expert who wrote it and, folded away, that expert's further plans. */
export function PlanCard({ plan, expertPageMode = false, statKind, onTap }: PlanCardProps) {
  const [isExpanded, setExpanded] = useState(false);
  const { morePlan } = plan;
  const hasMore = morePlan.length > 0;
  const tags = [plan, ...morePlan].map(({ secondTag }) => secondTag).filter((tag) => tag !== "");

  const openAuthor = () => {
    void openExpert({ expertId: plan.expertId, sportsId: plan.sportsId });
    Analytics.trackEvent("plan_click_avatar", `{expert_id: ${plan.expertId}}`);
  };
  return (
    <article className={styles.card}>
      {!expertPageMode && (
        <div className={styles.author}>
          <button
            type="button"
            className={styles.author_tap}
            aria-label={`${plan.expertName}的主页`}
            onClick={openAuthor}
          />
          <PlanExpertHeader plan={plan} statKind={statKind} tags={[...new Set(tags)]} />
        </div>
      )}
      {[plan, ...(isExpanded ? morePlan : [])].map((shown) => (
        <button
          key={shown.planId}
          type="button"
          className={styles.plan}
          onClick={() => openPlanCard(shown, onTap)}
        >
          <PlanBlock plan={shown} expertPageMode={expertPageMode} hasLine={hasMore} />
        </button>
      ))}
      {hasMore && (
        <button
          type="button"
          className={styles.more}
          aria-expanded={isExpanded}
          onClick={() => setExpanded(!isExpanded)}
        >
          {isExpanded ? "收起" : "该专家更多方案"}
          <AppImage src={`assets/images/common/arrow/arrow_${isExpanded ? "up" : "down"}.png`} width={10} />
        </button>
      )}
    </article>
  );
}

async function openPlanCard(plan: ExpertPlanModel, onTap?: () => void): Promise<void> {
  if (!(await Session.ensureLoggedIn())) return;
  onTap?.();
  const { planId, sportsId, expertId, buyParam } = plan;
  await openPlan({ planId, sportsId, expertId, buyParams: buyParam }); // it counts as read once it is closed
  Analytics.trackEvent("on_tap_plan", planLabel(plan));
}

/** How analytics name a plan. */
const planLabel = ({ planId, expertId }: ExpertPlanModel) => `{方案id: ${planId}, 专家id: ${expertId}}`;

/** For the feeds of the home page, and for the latest free plans. */
export const trackHomePlanTap = (plan: ExpertPlanModel): void =>
  Analytics.trackEvent("home_plan_tap", planLabel(plan));
