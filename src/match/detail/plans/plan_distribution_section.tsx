/*
 * Draws the card that leads from a match to its plan distribution. Whether the module's view has
 * play stats decides what differs: the avatars, the count beside them, the label of the link and
 * the call it makes. A tap on the card itself makes the same call in both cases. The outcomes at
 * the foot are constants with question marks, so the card tells no real share, not even to
 * somebody who may see them.
 */
import { ShowRuleKey, useShowRule } from "../../../core/config/show_rules.ts";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { type AiModuleModel, hasPlayStats } from "../../../expert/plans/models/ai_models.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { AvatarStack } from "../ai/avatar_stack.tsx";
import type { MatchAiController } from "../ai/match_ai_controller.ts";
import { RatioBar } from "../ai/outcome_block.tsx";
import { hiddenOutcomes } from "../ai/outcomes.ts";
import { useCurrentAi } from "../ai/use_current_ai.ts";
import styles from "./plan_distribution_section.module.css";

interface MatchAiPlanSectionProps {
  module: AiModuleModel;
  ai: MatchAiController;
  /** Beside another card. */
  isCompact: boolean;
}

/** Leads to how the experts lean: who may see it, and how many have written or read. */
export function MatchAiPlanSection({ module, ai, isCompact }: MatchAiPlanSectionProps) {
  // `sales` counts for the text only without play stats; with them the number comes from
  // `view.planTotal`.
  const { view, sales, expertLogoList, userLogoList } = module;
  // Changes nothing but the height of the outcomes: 22 with the rankings on, 40 without.
  const isRankingOn = useShowRule(ShowRuleKey.rankings);
  const isOpen = hasPlayStats(view);
  // Five avatars at the most, though the text keeps the full number: with 8 logos and a
  // `planTotal` of 8, five are drawn beside "8位专家提供方案". `slice` copies, so the module's own list
  // stays whole.
  const logos = (isOpen ? expertLogoList : userLogoList).slice(0, 5);
  return (
    <section ref={useCurrentAi(ai)} className={styles.card} data-compact={isCompact}>
      <button
        type="button"
        className={styles.open}
        aria-label="查看方案分布"
        onClick={() => ai.openPlanDistributionForItem()}
      />
      <header className={styles.header}>
        <h3>方案分布</h3>
        <button
          type="button"
          className={styles.link}
          onClick={() => (isOpen ? ai.openPlanDistributionForItem() : ai.openPlanDistribution())}
        >
          {isOpen ? "查看" : "订阅"}
          <AppImage src="assets/images/common/arrow/data_arrow_right.png" width={10} />
        </button>
      </header>
      <div className={styles.people}>
        <AvatarStack logos={logos} diameter={isCompact ? 30 : 26} />
        <span>{isOpen ? `${view.planTotal}位专家提供方案` : `已有${sales}人订阅`}</span>
      </div>
      <div className={styles.outcomes} style={{ height: isRankingOn ? 22 : 40 }}>
        <div className={styles.cells}>
          {["?主胜", "?平", "?客胜"].map((text) => (
            <span key={text}>{text}</span>
          ))}
        </div>
        <RatioBar outcomes={hiddenOutcomes[MatchSportsType.football]} />
      </div>
    </section>
  );
}
