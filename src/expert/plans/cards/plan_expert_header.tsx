import { ShowRuleKey, useShowRule } from "../../../core/config/show_rules.ts";
import { ExpertAvatarImage } from "../../../ui/images/logo_images.tsx";
import { PlanTagList, RedStreakBadge, TagTextView } from "../../badges/expert_tags.tsx";
import { RateBadge } from "../../badges/rate_badge.tsx";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import styles from "./plan_expert_header.module.css";

/** By what a list of plans is sorted: 2 is how often the expert is right, everything else what came back. */
const hitRateStat = 2;

interface PlanExpertHeaderProps {
  plan: ExpertPlanModel;
  statKind?: number;
  /** What the expert is good at, of all plans on the card. */
  tags: readonly string[];
}

/** Who wrote a plan, and how well that expert has done. */
export function PlanExpertHeader({ plan, statKind, tags }: PlanExpertHeaderProps) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  const { expertWinRatio, expertWinRatioN, expertBackRatio, expertBackRatioN } = plan;
  return (
    <div className={styles.header}>
      <ExpertAvatarImage src={plan.expertLogo} diameter={40} />
      <div className={styles.who}>
        <div className={styles.name_row}>
          <span className={styles.name}>{plan.expertName}</span>
          {showsRecord && plan.tagList.map((tag) => <RedStreakBadge key={tag} text={tag} />)}
        </div>
        {showsRecord && tags.length > 0 && (
          <PlanTagList>
            {tags.map((tag) => (
              <TagTextView key={tag} text={tag} />
            ))}
          </PlanTagList>
        )}
      </div>
      {showsRecord &&
        (statKind === hitRateStat ? (
          <RateBadge rate={expertWinRatio} caption={`近${expertWinRatioN || 0}场命中`} least={50} />
        ) : (
          <RateBadge rate={expertBackRatio} caption={`近${expertBackRatioN || 0}场回报`} least={100} />
        ))}
    </div>
  );
}

interface PlanSheetExpertHeaderProps {
  expert: { expertLogo: string; expertName: string; profit: string; profitN: number; tagList: string[] };
}

/** The same for a plan of three matches. */
export function PlanSheetExpertHeader({ expert }: PlanSheetExpertHeaderProps) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  return (
    <div className={`${styles.header} ${styles.sheet}`}>
      <ExpertAvatarImage src={expert.expertLogo} diameter={34} />
      <div className={styles.who}>
        <span className={styles.name}>{expert.expertName}</span>
        {showsRecord && (
          <div className={styles.strip}>
            {expert.tagList.map((tag) => (
              <RedStreakBadge key={tag} text={tag} />
            ))}
          </div>
        )}
      </div>
      {showsRecord && <RateBadge rate={expert.profit} caption={`近${expert.profitN}期回报`} least={100} />}
    </div>
  );
}
