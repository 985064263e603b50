import { ExpertFollowButton, PrivateMessageButton } from "../../../account/follow/expert_buttons.tsx";
import { ShowRuleKey, useShowRule } from "../../../core/config/show_rules.ts";
import { formatDateLabel, formatHourMinute } from "../../../ui/format/date_text.ts";
import { ExpertAvatarImage } from "../../../ui/images/logo_images.tsx";
import { RedStreakBadge, TagTextView } from "../../badges/expert_tags.tsx";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanResultBadge } from "../plan_result_badge.tsx";
import { isSeries } from "../plan_rules.ts";
import type { PlanDetailController } from "./plan_detail_controller.ts";
import styles from "./plan_detail_header.module.css";

interface PlanDetailHeaderProps {
  plan: ExpertPlanModel;
  controller: PlanDetailController;
}

/** The title of the plan, and who wrote it. */
export function PlanDetailHeader({ plan, controller }: PlanDetailHeaderProps) {
  const { sportsId, planTitle, planPublicTime, pv, planStatus, review } = plan;
  return (
    <section className={styles.card}>
      <div className={styles.title_row}>
        <h2 className={styles.title}>{planTitle}</h2>
        {isSeries(sportsId) && <PlanResultBadge status={planStatus ?? 0} />}
      </div>
      <div className={styles.facts}>
        <span>
          {formatDateLabel(planPublicTime, "MM-dd")} {formatHourMinute(planPublicTime)}发布
        </span>
        <span className={styles.views}>{pv}人浏览</span>
      </div>
      <div className={styles.author}>
        <button type="button" className={styles.who} onClick={() => controller.openExpertHome()}>
          <span className={styles.avatar}>
            <ExpertAvatarImage src={plan.expertLogo} diameter={34} />
          </span>
          <Author plan={plan} />
        </button>
        {plan.csServiceId !== 0 && <PrivateMessageButton onTap={() => controller.openPrivateChat()} />}
        <ExpertFollowButton expertId={plan.expertId} recorded={plan.isFocus} />
      </div>
      {review !== "" && <p className={styles.review}>{review}</p>}
    </section>
  );
}

function Author({ plan: { expertName, tagList, secondTag } }: { plan: ExpertPlanModel }) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  return (
    <span className={styles.about}>
      <span className={styles.name_row}>
        <span>{expertName || "匿名用户"}</span>
        {showsRecord && tagList.map((tag) => <RedStreakBadge key={tag} text={tag} />)}
      </span>
      {showsRecord && secondTag !== "" && (
        <span className={styles.name_row}>
          <TagTextView text={secondTag} />
        </span>
      )}
    </span>
  );
}
