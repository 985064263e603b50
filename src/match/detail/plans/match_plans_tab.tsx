import { useEffect, useRef, useState } from "react";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import { SkeletonView } from "../../../ui/page_states/state_views.tsx";
import { TabPages } from "../../../ui/tabs/tab_pages.tsx";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import { MatchAiController } from "../ai/match_ai_controller.ts";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { MatchExpertRankTabController } from "./match_expert_rank_controller.ts";
import { MatchExpertRankTabView } from "./match_expert_rank_section.tsx";
import { MatchPlanController } from "./match_plan_controller.ts";
import styles from "./match_plans_tab.module.css";
import { PlanKindChips } from "./plan_kind_chips.tsx";
import { PlanListTabView } from "./plan_list_tab_view.tsx";

interface PlansProps {
  plans: MatchPlanController;
}

/** What experts have written about the match, by kind. */
export function MatchPlansTab({ match }: MatchTabProps) {
  const plans = useController(MatchPlanController, () => new MatchPlanController(match));
  // The final whistle doesn't take the list away from who reads it.
  const [mayHaveRanking] = useState(() => match.sport === MatchSportsType.football && !match.facts!.isOver);
  return (
    <div ref={useKeptCurrent(plans.current)} className={styles.tab}>
      {mayHaveRanking ? <PlansBelowRanking match={match} plans={plans} /> : <PlanPages plans={plans} />}
    </div>
  );
}

function PlansBelowRanking({ match, plans }: MatchTabProps & PlansProps) {
  const ai = useController(MatchAiController, () => new MatchAiController(match.matchId));
  const section = useController(
    MatchExpertRankTabController,
    () => new MatchExpertRankTabController(match, ai, plans),
  );
  if (!section.isLoading && !section.hasContent) return <PlanPages plans={plans} />;
  // Nothing has to move when the ranking comes first; one that is late doesn't disturb who reads already.
  return section.isLoading && !plans.hasLoaded ? (
    <SkeletonView kind="matchDetail" />
  ) : (
    <PlansInOneList plans={plans} section={section} />
  );
}

interface PlansInOneListProps extends PlansProps {
  section: MatchExpertRankTabController;
}

/** The ranking scrolls away with the plans, the kinds stay. */
function PlansInOneList({ plans, section }: PlansInOneListProps) {
  const [scroll] = useState(() => new ScrollController());
  const ranking = useRef<HTMLDivElement>(null);
  const { kinds, tabController } = plans;
  useEffect(() => {
    // Another kind begins below the chips, wherever the one before it was left.
    const changes = tabController.changes.on(() => {
      const list = scroll.element!;
      list.scrollTop = Math.min(list.scrollTop, ranking.current!.offsetHeight);
    });
    return () => changes.dispose();
  }, [tabController, scroll]);
  return (
    <div className={styles.below_ranking}>
      <PlanListTabView plans={plans} index={tabController.index} scroll={scroll}>
        <div ref={ranking}>
          <MatchExpertRankTabView section={section} />
        </div>
        <div className={styles.pinned}>
          <PlanKindChips controller={tabController} kinds={kinds} />
        </div>
      </PlanListTabView>
    </div>
  );
}

/** A page for each kind, side by side. */
const PlanPages = ({ plans }: PlansProps) => (
  <>
    <PlanKindChips controller={plans.tabController} kinds={plans.kinds} />
    <TabPages controller={plans.tabController} keep="visited">
      {plans.kinds.map(({ type }, index) => (
        <PlanListTabView key={type} plans={plans} index={index} />
      ))}
    </TabPages>
  </>
);
