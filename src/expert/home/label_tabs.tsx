import { useEmitter } from "../../kit/use_emitter.ts";
import { PageEmptyView, SkeletonView } from "../../ui/page_states/state_views.tsx";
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
  const labels = home.profile ? labelsOf(home.profile) : [];
  const { controller } = home.labelTabs;
  if (labels.length === 0) return <PageEmptyView />;
  return (
    <>
      {labels.length > 1 && <LabelBar home={home} labels={labels} />}
      <TabPages controller={controller} keep="visited">
        {labels.map((label) => (
          <ExpertHomeSectionView key={labelKey(label)} home={home} label={label} />
        ))}
      </TabPages>
    </>
  );
}

function LabelBar({ home, labels }: { home: ExpertHomeController; labels: readonly ExpertHomeTabModel[] }) {
  const { controller } = home.labelTabs;
  const selected = useEmitter(controller.changes, () => controller.index);
  return (
    <div ref={useSelectedInSight(selected)} className={styles.bar} role="tablist">
      {labels.map((label, index) => (
        <button
          key={labelKey(label)}
          type="button"
          {...controller.tabAttributes(index)}
          className={styles.label}
          onClick={() => controller.select(index)}
        >
          {label.cnt > 0 ? `${label.name}(${label.cnt})` : label.name}
        </button>
      ))}
    </div>
  );
}

function ExpertHomeSectionView({ home, label }: { home: ExpertHomeController; label: ExpertHomeTabModel }) {
  const { expertId } = home.args;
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
