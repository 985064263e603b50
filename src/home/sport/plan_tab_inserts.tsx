/*
 * Draws the two inserts that appear between plan cards: a free plan, and an expert's entry for
 * 三场计划. Both use one frame, whose header is a single button leading to more of the kind, while
 * taps on the card inside are handled apart from it.
 */
import type { ReactNode } from "react";
import { EnvConfig } from "../../core/environment/env_config.ts";
import { Session } from "../../core/session.ts";
import { PlanSheetExpertCard } from "../../expert/cards/plan_sheet_expert_card.tsx";
import { PlanCard, trackHomePlanTap } from "../../expert/plans/cards/plan_card.tsx";
import type { ExpertIssueListModel } from "../../expert/plans/models/issue_models.ts";
import type { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { openFreePlans } from "../../pages/plan_pages.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { openPlanSheetExpert, openPlanSheetIssue } from "../plan_sheet_pages.ts";
import styles from "./plan_tab_inserts.module.css";

interface InsertProps {
  title: string;
  /**
   * The colour stops alone, separated by commas, as they are put behind the 90deg of a CSS
   * linear-gradient.
   */
  gradient: string;
  onMore: () => void;
  children: ReactNode;
}

/** Stands between the plans of a list, and leads to more of its kind. */
const Insert = ({ title, gradient, onMore, children }: InsertProps) => (
  <section className={styles.insert} style={{ backgroundImage: `linear-gradient(90deg, ${gradient})` }}>
    <button type="button" className={styles.header} onClick={onMore}>
      <b>{title}</b>
      更多
      <AppImage src="assets/images/common/arrow/arrow_right_white.png" width={12} />
    </button>
    <div className={styles.body}>{children}</div>
  </section>
);

/**
 * The header opens the free plans of the same sport as the plan shown, so the sport needn't be
 * passed in.
 */
export const FreePlanEntryView = ({ plan }: { plan: ExpertPlanModel }) => (
  <Insert
    title="免费方案"
    gradient="#1ebaf7, #688bff"
    onMore={() => openFreePlans({ sportsId: plan.sportsId })}
  >
    <PlanCard plan={plan} onTap={() => trackHomePlanTap(plan)} />
  </Insert>
);

export const ThreeMatchPlanEntryView = ({ entry }: { entry: ExpertIssueListModel }) => (
  <Insert title="三场计划" gradient="#e03e4e, #ff808c" onMore={openPlanSheets}>
    <PlanSheetExpertCard
      entry={entry}
      onExpertTap={() => openPlanSheetExpert(entry)}
      onIssueTap={openPlanSheetIssue}
    />
  </Insert>
);

/**
 * The page opens only after the login check has resolved to true; otherwise the tap ends without
 * navigation.
 */
async function openPlanSheets(): Promise<void> {
  if (await Session.ensureLoggedIn())
    await openWebPage({ url: EnvConfig.lookup("JIHUADAN_URL"), title: "三场计划" });
}
