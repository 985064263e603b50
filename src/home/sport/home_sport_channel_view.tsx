/*
 * Shows a sport's page in one of three forms: a loading or error state until the configuration is
 * there, the head with tabs of plans below it, or the head alone. The page controller holds the
 * configuration, the tabs and the refresher, and the components here choose the form and connect
 * it to scrolling, visibility and return. Coming back to the channel runs the same refresh as a
 * pull.
 */
import { useId, useRef, useState } from "react";
import { useController } from "../../kit/use_controller.tsx";
import { CollapsingHead } from "../../ui/collapsing/collapsing_head.tsx";
import { HeadController } from "../../ui/collapsing/head_controller.ts";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { SkeletonView } from "../../ui/page_states/state_views.tsx";
import { RefreshList } from "../../ui/refresh_list/refresh_list.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import type { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import { useReturnToChannel } from "../channels/channel_returns.ts";
import { HomeChannelHeader } from "./home_channel_header.tsx";
import { HomePlanTabView } from "./home_plan_tab_view.tsx";
import styles from "./home_sport_channel_view.module.css";
import { HomeSportController, type SportChannel } from "./home_sport_controller.ts";
import { HeadSectionType } from "./sport_channel_config.ts";

/** A sport: what the editors put forward, and below it lists of plans. */
export function HomeSportChannelView({ channel }: { channel: SportChannel }) {
  // The id differs for each mounted view, so two views of one sport don't share a controller, its
  // selected tab or its feeds.
  const page = useController(HomeSportController, () => new HomeSportController(channel), {
    tag: useId(), // the editors may put a sport under two tabs
  });
  const { config, items, planTabBar } = page;
  // Once the controller has read a configuration it never sets it back to null, so a later load
  // that fails doesn't bring this state view back.
  if (!config)
    return (
      <PageStateView
        state={items.state}
        loadingView={<SkeletonView kind="plan" />}
        onRetry={() => items.startOver()}
      >
        {null}
      </PageStateView>
    );
  const sections = config.sections ?? [];
  // No sections at all counts as having plans; a list that names sections has to name the plans
  // too. Even then the tab bar can be null, because the controller makes it only for a list of at
  // least one tab.
  const hasPlans = sections.length === 0 || sections.includes(HeadSectionType.plans);
  return hasPlans && planTabBar ? (
    <PlansBelowHead page={page} planTabBar={planTabBar} />
  ) : (
    <HeadAlone page={page} />
  );
}

function HeadAlone({ page }: { page: HomeSportController }) {
  useReturnToChannel(() => page.refresher.refresh());
  return (
    <RefreshList refresher={page.refresher} showsFooter={false}>
      <div className={styles.page}>
        <HomeChannelHeader page={page} />
      </div>
    </RefreshList>
  );
}

interface PlansBelowHeadProps {
  page: HomeSportController;
  /**
   * Passed on its own because the page's field may be null; the parent has already ruled that out.
   */
  planTabBar: TabController;
}

function PlansBelowHead({ page, planTabBar }: PlansBelowHeadProps) {
  const [head] = useState(() => new HeadController());
  const part = useRef<HTMLDivElement>(null);
  // Reports whether the lists are in sight. On false the controller also tells each feed that the
  // user has left it.
  useSeen(part, (isSeen) => page.setPlansSeen(isSeen));
  useReturnToChannel(() => {
    head.toTop();
    void page.refresher.refresh();
  });
  const { refresher, planTabs } = page;
  // The pages below are keyed by the tab bar's id, so they are mounted afresh when a bar with
  // another id replaces it after the editors have changed the tabs.
  return (
    <div ref={part} className={styles.page}>
      <CollapsingHead controller={head} refresher={refresher} head={<HomeChannelHeader page={page} />}>
        <AppTabBar
          controller={planTabBar}
          tabs={planTabs.map(({ name }) => name)}
          height={40}
          labelStyle={{ color: "var(--text_secondary)", fontSize: 14 }}
          selectedLabelStyle={{ color: "var(--text)", fontSize: 14, fontWeight: 600 }}
          indicator={<RoundedTabIndicator width={13} thickness={3} />}
          className={styles.tabs}
        />
        <TabPages key={planTabBar.id} controller={planTabBar} keep="visited">
          {planTabs.map((tab) => (
            <HomePlanTabView key={tab.key} page={page} tab={tab} />
          ))}
        </TabPages>
      </CollapsingHead>
    </div>
  );
}
