/*
 * Shows an expert's home page as a skeleton, as a failure with a retry, or in full once there is a
 * profile. One controller, made from the arguments of the page, is handed down to the head, the
 * bar and the tabs, which read their data from it and send their actions to it. In the full page
 * the head collapses above the tabs, and the code of a tab picks its view from a table at the end.
 * A marketing banner may be added, and the room it takes is passed to the style sheet as a
 * variable.
 */
import { type CSSProperties, type ReactNode, useState } from "react";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { MarketingConfig, type MarketingElementConfig } from "../../core/config/marketing_config.ts";
import { MarketingPositionTag } from "../../core/config/marketing_position.ts";
import { Container } from "../../kit/container.ts";
import { useController, useView } from "../../kit/use_controller.tsx";
import type { ExpertArguments } from "../../pages/expert_pages.ts";
import { CommonAppBar, TransparentAppBar } from "../../ui/bars/common_app_bar.tsx";
import { CollapsingHead } from "../../ui/collapsing/collapsing_head.tsx";
import { HeadController } from "../../ui/collapsing/head_controller.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { PageBannerSlot } from "../../ui/marketing/page_banner_slot.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PageEmptyView, PageFailureView, SkeletonView } from "../../ui/page_states/state_views.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { useLightStatusBar } from "../../ui/use_light_status_bar.ts";
import { ExpertHomeBar } from "./expert_home_bar.tsx";
import { ExpertHomeController } from "./expert_home_controller.ts";
import { ExpertHomeHeader } from "./expert_home_header.tsx";
import type { ExpertHomeInfoModel } from "./expert_home_models.ts";
import styles from "./expert_home_page.module.css";
import { ExpertHomeTab } from "./expert_home_tabs.ts";
import { ExpertHomeTabBody } from "./label_tabs.tsx";
import {
  ExpertArticlesTabView,
  ExpertPackTabPage,
  ExpertPlanSheetTabView,
  ExpertVideoTabView,
} from "./tab_pages.tsx";

/** An expert: who it is, how good, and what there is to read, to buy and to watch. */
export function ExpertHomePage(args: ExpertArguments) {
  const home = useController(ExpertHomeController, () => new ExpertHomeController(args));
  const { profile, loaded } = home;
  // The profile is tested before this flag, so loading again while a profile is there keeps the
  // full page and does not bring the skeleton back.
  const isLoading = loaded.state === LoadingState.loading;
  // The ref sits on the outer element, which is the same one in all three states, so it stays
  // attached when the content changes.
  const page = useKeptCurrent(home.current);
  // Light while loading and with a profile, when the picture is at the top; the failure has a
  // common app bar instead and is left out.
  useLightStatusBar(page, isLoading || profile !== null);
  return (
    <div ref={page} className={styles.page}>
      {profile ? (
        <ExpertHome home={home} profile={profile} />
      ) : isLoading ? (
        <LoadingHome />
      ) : (
        <>
          <CommonAppBar title="专家主页" />
          <PageFailureView onRetry={() => home.startOver()} />
        </>
      )}
    </div>
  );
}

/**
 * The picture and its height of 137 are the same as in ExpertHomeHeader, so that it need not
 * change when the profile arrives. Change them in both places together.
 */
const LoadingHome = () => (
  <>
    <div className={styles.loading_head}>
      <AppImage src="assets/images/expert/expert_home_header.png" width="100%" height={137} />
      <TransparentAppBar />
    </div>
    <SkeletonView kind="expertHome" />
  </>
);

interface ExpertHomeProps {
  home: ExpertHomeController;
  profile: ExpertHomeInfoModel;
}

function ExpertHome({ home, profile }: ExpertHomeProps) {
  // The initialiser runs once, so the collapsing head and the bar share one controller across
  // renders. Made directly in the body, it would be a new one each time and lose what it knows of
  // the head.
  const [head] = useState(() => new HeadController());
  // Kept in this component alone: a page that is opened anew starts with the banner not closed.
  const [isBannerClosed, setBannerClosed] = useState(false);
  // The result is dropped on purpose. MarketingConfig.lookup below is a plain call and not a hook,
  // so it is this line that lets the banner follow a change of the marketing settings.
  useView(Container.find(AppConfigStore), "marketing");
  // Closing the banner gives null here, which removes the slot and sets the covered room back to
  // 0px in the same render. The slot below gets the same position and expert id as this lookup, so
  // both mean the same banner.
  const banner = isBannerClosed
    ? null
    : MarketingConfig.lookup(MarketingPositionTag.expertHome, home.args.expertId);
  return (
    <div
      className={styles.home}
      style={{ "--covered_below": `${banner ? roomOf(banner) : 0}px` } as CSSProperties}
    >
      <CollapsingHead
        controller={head}
        refresher={home.refresher}
        head={<ExpertHomeHeader home={home} profile={profile} />}
        bar={<ExpertHomeBar home={home} profile={profile} head={head} />}
      >
        {home.tabs.keys.length > 0 ? <ExpertHomeTabs home={home} /> : <PageEmptyView />}
      </CollapsingHead>
      {banner && (
        <PageBannerSlot
          page={MarketingPositionTag.expertHome}
          target={home.args.expertId}
          className={styles.banner}
          onClose={() => setBannerClosed(true)}
        />
      )}
    </div>
  );
}

/**
 * Takes the second entry of the margin as the top and the fourth as the bottom, and counts a
 * missing one as 0. A height of 80 with the margin [12, 8, 12, 10] gives 80 + 8 + 10 = 98.
 */
const roomOf = ({ height, margin: [, top = 0, , bottom = 0] }: MarketingElementConfig): number =>
  height + top + bottom;

/**
 * The titles and the pages are mapped from the same list, so that the index of a title is that of
 * its page. The controller knows tabs by index too, so the order of home.offers has to agree with
 * that of home.tabs.
 */
function ExpertHomeTabs({ home }: Pick<ExpertHomeProps, "home">) {
  const { controller } = home.tabs;
  const tabs = home.offers;
  return (
    <>
      <AppTabBar
        controller={controller}
        tabs={tabs.map(({ title }) => title)}
        height={44}
        labelStyle={{ color: "var(--text_secondary)", fontSize: 16 }}
        selectedLabelStyle={{ color: "var(--text)", fontSize: 16, fontWeight: 600 }}
        indicator={<RoundedTabIndicator width={13} thickness={3} />}
        className={styles.tabs}
      />
      <TabPages controller={controller} keep="visited">
        {tabs.map(({ type }) => {
          // The capital letter is needed: JSX would take a lower-case name for an HTML element.
          // The type as key keeps a page's state when a tab before it comes or goes.
          const View = tabViews[type];
          return <View key={type} home={home} />;
        })}
      </TabPages>
    </>
  );
}

/**
 * Being a Record over all the tab codes, it does not compile when a code is added without a view.
 */
const tabViews: Record<ExpertHomeTab, (props: { home: ExpertHomeController }) => ReactNode> = {
  [ExpertHomeTab.plans]: ExpertHomeTabBody,
  [ExpertHomeTab.sheets]: ExpertPlanSheetTabView,
  [ExpertHomeTab.packs]: ExpertPackTabPage,
  [ExpertHomeTab.videos]: ExpertVideoTabView,
  [ExpertHomeTab.articles]: ExpertArticlesTabView,
};
