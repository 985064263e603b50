import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { PlanCard, trackHomePlanTap } from "../../expert/plans/cards/plan_card.tsx";
import type { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { NewsListRow } from "../../news/news_list_row.tsx";
import { openNewsItem } from "../../news/open_news_item.ts";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { SkeletonView } from "../../ui/page_states/state_views.tsx";
import type { HomeFeedChannelController } from "./home_feed_channel_controller.ts";
import styles from "./home_feed_section.module.css";
import type { HomeLayoutConfig } from "./home_layout_config.ts";

interface HomeFeedSectionProps {
  page: HomeFeedChannelController;
  layout: HomeLayoutConfig;
}

const tabNames = { news: "资讯", plan: "方案" };

/** Articles and plans without end, one list or the other. */
export function HomeFeedSection({ page, layout: { components } }: HomeFeedSectionProps) {
  const { feedTabs, feedTab } = page;
  const { marginHorizontal, marginTop, itemSpacing } = components.feed;
  if (!feedTab) return null;
  return (
    <section style={{ padding: `0 ${marginHorizontal}px` }}>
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
      <PageStateView
        state={feedTab === "news" ? page.news.state : page.plans.state}
        loadingView={
          <div className={styles.place}>
            <SkeletonView kind={feedTab} />
          </div>
        }
        onRetry={() => page.reloadFeed()}
      >
        {feedTab === "news" ? (
          <ListRows items={page.news.rows} rowKey={page.news.rowKey}>
            {(item) => (
              <div style={{ paddingTop: itemSpacing }}>
                <NewsListRow item={item} onTap={() => openNewsItem(item)} />
              </div>
            )}
          </ListRows>
        ) : (
          <ListRows items={page.plans.cards} rowKey={({ expertId }) => expertId}>
            {(plan) => (
              <div style={{ paddingTop: itemSpacing }}>
                <PlanCard plan={plan} statKind={page.planRequest?.searchType} onTap={() => onPlanTap(plan)} />
              </div>
            )}
          </ListRows>
        )}
      </PageStateView>
    </section>
  );
}

function onPlanTap(plan: ExpertPlanModel): void {
  PageTrailService.recordPage(PageType.homeList);
  trackHomePlanTap(plan);
}
