/*
 * Shows an expert's plans in one swipeable page for each label, below a bar of the labels. The tab
 * controller of the home controller joins the two: a tap in the bar selects a page, and a drag of
 * the pages moves the light in the bar. The lit label and the selected one are separate, since the
 * light changes during a drag and the selection after it. Each page loads its own list.
 */
import { useEffect, useState } from "react";
import { useEmitter } from "../../kit/use_emitter.ts";
import { PageEmptyView, SkeletonView } from "../../ui/page_states/state_views.tsx";
import type { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { useSelectedInSight } from "../../ui/tabs/use_selected_in_sight.ts";
import { PlanCard } from "../plans/cards/plan_card.tsx";
import { CardList } from "./card_list.tsx";
import { fetchPlansOfLabel } from "./expert_home_api.ts";
import type { ExpertHomeController } from "./expert_home_controller.ts";
import type { ExpertHomeTabModel } from "./expert_home_models.ts";
import { ExpertHomeTab, labelKey, labelsOf } from "./expert_home_tabs.ts";
import styles from "./label_tabs.module.css";
import { useHomeList } from "./use_home_list.ts";

/** The expert's plans, by their labels. */
export function ExpertHomeTabBody({ home }: { home: ExpertHomeController }) {
  // Worked out from the profile on each render. The bar and the pages both go by position in this
  // array, so its order has to be that of the tabs in the controller.
  const labels = home.profile ? labelsOf(home.profile) : [];
  const { controller } = home.labelTabs;
  if (labels.length === 0) return <PageEmptyView />;
  return (
    <>
      {labels.length > 1 && <LabelBar key={controller.id} controller={controller} labels={labels} />}
      <TabPages controller={controller} keep="visited">
        {labels.map((label) => (
          <ExpertHomeSectionView key={labelKey(label)} home={home} label={label} />
        ))}
      </TabPages>
    </>
  );
}

function LabelBar({
  controller,
  labels,
}: {
  controller: TabController;
  labels: readonly ExpertHomeTabModel[];
}) {
  // The attributes of the tabs are computed from the index while rendering. When a swipe ends, the
  // nearest page has not changed any more, so without this line nothing would redraw the bar and
  // the old label would stay marked as selected.
  useEmitter(controller.changes, () => controller.index); // at the end of a swipe its label is lit already
  const nearest = useNearestPage(controller);
  return (
    <div ref={useSelectedInSight(nearest)} className={styles.bar} role="tablist">
      {labels.map((label, index) => (
        <button
          key={labelKey(label)}
          type="button"
          {...controller.tabAttributes(index)}
          data-lit={index === nearest}
          className={styles.label}
          onClick={() => controller.select(index)}
        >
          {label.cnt > 0 ? `${label.name}(${label.cnt})` : label.name}
        </button>
      ))}
    </div>
  );
}

/** Changes while the finger is still on the screen, as soon as it has brought another page nearest. */
function useNearestPage(controller: TabController): number {
  // The index is read on the first render and ignored later. The bar has the controller's id as
  // its key, so another controller gets a new bar, which starts at the right label.
  const [nearest, setNearest] = useState(controller.index);
  // Both events are needed: a selection may come without a swipe, and a swipe reports fractions
  // before there is a selection. Rounding turns 1.4 into 1 and 1.6 into 2, and setting the same
  // number again changes nothing on the screen.
  useEffect(() => {
    const listeners = [
      controller.changes.on(setNearest),
      controller.swipes.on((position) => setNearest(Math.round(position))),
    ];
    // Runs when the bar goes away or the controller changes, so that no listener stays behind on
    // the old one.
    return () => {
      for (const listener of listeners) listener.dispose();
    };
  }, [controller]);
  return nearest;
}

function ExpertHomeSectionView({ home, label }: { home: ExpertHomeController; label: ExpertHomeTabModel }) {
  const { expertId } = home.args;
  // The tab alone would not tell this list from those of the other labels, so the label is given
  // along with it.
  const plans = useHomeList(home, (page) => fetchPlansOfLabel(expertId, label, page), {
    tab: ExpertHomeTab.plans,
    label,
    rowKey: ({ planId }) => planId,
  });
  return (
    <CardList of={plans} className={styles.plans} loadingView={<SkeletonView kind="expertHome" />}>
      {(plan) => <PlanCard plan={plan} expertPageMode />}
    </CardList>
  );
}
