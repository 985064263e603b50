/*
 * Draws the feed: tabs if there is more than one list, and below them the list that the controller
 * shows. The code of both lists is fetched on demand, so one skeleton covers two waits, for the
 * data and for the component. A small marker element reports whether the feed is in sight, which
 * the controller needs to decide if a reader should be kept on the present list.
 */
import { useEffect, useRef } from "react";
import { onDemand } from "../../kit/on_demand.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { SectionBoundary } from "../../ui/page_states/section_boundary.tsx";
import { SkeletonView } from "../../ui/page_states/state_views.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import type { HomeFeedChannelController } from "./home_feed_channel_controller.ts";
import styles from "./home_feed_section.module.css";
import type { HomeLayoutConfig } from "./home_layout_config.ts";

interface HomeFeedSectionProps {
  page: HomeFeedChannelController;
  layout: HomeLayoutConfig;
}

const tabNames = { news: "资讯", plan: "方案" };

/** The app may open with this page: what stands below its first screen comes after it. */
const HomeFeedNews = onDemand(() => import("./home_feed_news.tsx").then((file) => file.HomeFeedNews));
const HomeFeedPlans = onDemand(() => import("./home_feed_plans.tsx").then((file) => file.HomeFeedPlans));

/** Articles and plans without end, one list or the other. */
export function HomeFeedSection({ page, layout: { components } }: HomeFeedSectionProps) {
  const { feedTabs, feedTab, news } = page;
  const { marginHorizontal, marginTop } = components.feed;
  // True as soon as the news have an outcome, even a failure. The code of the plans is fetched
  // then, so it doesn't compete with the first articles and is likely there when the tab is
  // tapped.
  const hasBegun = news.state !== LoadingState.loading;
  useEffect(() => {
    if (hasBegun) void HomeFeedPlans.prepare();
  }, [hasBegun]);
  // Stands below the effect because React needs the same hooks on each render, also when there is
  // no feed to draw.
  if (!feedTab) return null;
  const place = (
    <div className={styles.place}>
      <SkeletonView kind={feedTab} />
    </div>
  );
  return (
    <section style={{ padding: `0 ${marginHorizontal}px` }}>
      <PartInSight page={page} />
      {feedTabs.length > 1 && (
        <div className={styles.tabs} style={{ marginTop }} role="tablist">
          {feedTabs.map((tab) => (
            <button
              key={tab}
              type="button"
              role="tab"
              aria-selected={tab === feedTab}
              onClick={() => page.selectFeedTab(tab)}
            >
              {tabNames[tab]}
            </button>
          ))}
        </div>
      )}
      <PageStateView state={page.feedState!} loadingView={place} onRetry={() => page.retry()}>
        {feedTab === "news" ? (
          <SectionBoundary render={() => HomeFeedNews.render({ page })} loading={place} />
        ) : (
          <SectionBoundary render={() => HomeFeedPlans.render({ page })} loading={place} />
        )}
      </PageStateView>
    </section>
  );
}

/** Stands for what one reads of the feed, which as a whole is too long to be seen. */
function PartInSight({ page }: { page: HomeFeedChannelController }) {
  const part = useRef<HTMLDivElement>(null);
  // Feeds the one-second rule of the controller: what has been in sight that long becomes the
  // chosen tab.
  useSeen(part, (isSeen) => page.setFeedSeen(isSeen));
  return <div ref={part} className={styles.in_sight} />;
}
