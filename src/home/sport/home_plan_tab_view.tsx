/*
 * Renders one tab's plans, with experts to follow on top and the editors' inserts among the cards.
 * The tab's feed comes from the page controller and is handed to every part: its plans drive the
 * refresher, the footer and the page state, while the experts, the empty view and the inserts read
 * other fields of the same feed. When the feed asks for login, the login view takes the place of
 * the cards only, so the experts stay above it and a pull still works.
 */
import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { PlanCard } from "../../expert/plans/cards/plan_card.tsx";
import { SuggestedButtons, SuggestedGrid } from "../../expert/suggested/suggested_grid.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { LoginRequiredView, PageEmptyView, SkeletonView } from "../../ui/page_states/state_views.tsx";
import { RefreshList } from "../../ui/refresh_list/refresh_list.tsx";
import { recordPlanTap } from "../plan_tap.ts";
import type { HomePlanFeedController } from "./home_plan_feed_controller.ts";
import styles from "./home_plan_tab_view.module.css";
import type { HomeSportController } from "./home_sport_controller.ts";
import { FreePlanEntryView, ThreeMatchPlanEntryView } from "./plan_tab_inserts.tsx";
import type { PlanTab } from "./sport_channel_config.ts";

interface HomePlanTabViewProps {
  page: HomeSportController;
  tab: PlanTab;
}

/** A list of plans below the head of a sport. */
export function HomePlanTabView({ page, tab }: HomePlanTabViewProps) {
  // The first call for a tab creates its feed and starts loading; later renders get the same feed
  // out of the page's map, so asking for it while rendering doesn't load again.
  const feed = useView(page.feedOf(tab));
  const { plans } = feed;
  return (
    <RefreshList
      refresher={plans.refresher}
      footer={{ noMore: "没有更多数据了" }}
      showsFooter={plans.state === "success"}
    >
      <RecommendExpertsSection feed={feed} />
      {feed.asksForLogin ? (
        <LoginRequiredView isSmall />
      ) : (
        <PageStateView
          state={plans.state}
          loadingView={
            <div className={styles.place}>
              <SkeletonView kind="plan" />
            </div>
          }
          emptyView={<EmptyPlans feed={feed} />}
          onRetry={() => plans.startOver()}
        >
          <ListRows items={plans.cards} rowKey={({ expertId }) => expertId}>
            {(plan, place) => (
              <div className={styles.row}>
                <PlanCard plan={plan} statKind={tab.id} onTap={() => recordPlanTap(plan)} />
                <Insert feed={feed} place={place} />
              </div>
            )}
          </ListRows>
        </PageStateView>
      )}
    </RefreshList>
  );
}

/** What the editors put below the second card, and below the fourth. */
function Insert({ feed, place }: { feed: HomePlanFeedController; place: number }) {
  const hasSheets = useShowRule(ShowRuleKey.threeMatchPlans);
  // A list that has not loaded and one that is empty end alike: the first entry is undefined and
  // nothing is inserted.
  const [insertedSheet] = feed.insertedSheets.data ?? [];
  const [insertedPlan] = feed.insertedPlans.data ?? [];
  // Places count from zero, so 1 is the second card. With the rule off or no sheet, control falls
  // through to the next line, where 1 === 3 gives false and React draws nothing.
  if (place === 1 && hasSheets && insertedSheet) return <ThreeMatchPlanEntryView entry={insertedSheet} />;
  return place === 3 && insertedPlan && <FreePlanEntryView plan={insertedPlan} />;
}

function EmptyPlans({ feed }: { feed: HomePlanFeedController }) {
  // This choice matters only for the list of followed experts; any other list shows the general
  // text below.
  const ofFollowed = feed.followsAnybody ? "关注专家暂无方案" : "暂无关注专家";
  return (
    <PageEmptyView text={feed.isOfFollowed ? ofFollowed : "暂无方案"} topSpacing={20}>
      <button type="button" className={styles.refresh} onClick={() => feed.refreshEmptyList()}>
        点击刷新
      </button>
    </PageEmptyView>
  );
}

/** Proposes experts to follow. */
function RecommendExpertsSection({ feed }: { feed: HomePlanFeedController }) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  const { suggested } = feed;
  // The hook above has to run before this return, as React needs the same hooks on each render.
  if (!showsRecord || !suggested) return null;
  return (
    <section className={styles.suggested} aria-label="您可能感兴趣的专家">
      <header>
        <b>您可能感兴趣的专家</b>
        <button type="button" aria-label="关闭" onClick={() => feed.dismissSuggested()}>
          <AppImage src="assets/images/home/home_focus_close.png" width={16} />
        </button>
      </header>
      <SuggestedGrid experts={suggested} />
      <SuggestedButtons experts={suggested} />
    </section>
  );
}
