/*
 * Holds the tabs of an expert's page other than the one of the plans: plan sheets, packs, articles
 * and short videos. Each view gets its rows from useHomeList, naming its tab and how to tell rows
 * apart, and then draws them as cards. Sheets and packs are fetched whole, while articles and
 * videos come page by page through one shared hook. The videos are also dealt out to two columns
 * of about the same height.
 */
import { useEffect } from "react";
import { Session } from "../../core/session.ts";
import { fetchPublishedNews, NewsKind } from "../../news/news_api.ts";
import { NewsListRow } from "../../news/news_list_row.tsx";
import type { NewsItemModel } from "../../news/news_models.ts";
import { openNewsPage } from "../../news/open_news_item.ts";
import { ShortVideoImageCache } from "../../news/short_video_image_cache.ts";
import { openShortVideos } from "../../pages/news_pages.ts";
import { openPack, openPackPurchase, openPlanSheet } from "../../pages/plan_pages.ts";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { IssueCard } from "../cards/issue_card.tsx";
import { coverRatio, ExpertHomeItem } from "../cards/video_item.tsx";
import { PackCard } from "../plans/cards/pack_card.tsx";
import type { ExpertIssueModel } from "../plans/models/issue_models.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { CardList } from "./card_list.tsx";
import { fetchIssuesByExpert, fetchPackList } from "./expert_home_api.ts";
import type { ExpertHomeController } from "./expert_home_controller.ts";
import { ExpertHomeTab } from "./expert_home_tabs.ts";
import styles from "./tab_pages.module.css";
import { useHomeList } from "./use_home_list.ts";

interface TabProps {
  home: ExpertHomeController;
}

/** For lists that come whole. */
const onePage = Number.POSITIVE_INFINITY;

/** The issues of the expert's plan sheet. */
export function ExpertPlanSheetTabView({ home }: TabProps) {
  // The fetch takes no page number, so asking for a second page would bring the same issues again.
  // The endless page size marks the list as complete after the first answer.
  const issues = useHomeList(home, () => fetchIssuesByExpert(home.args.expertId), {
    tab: ExpertHomeTab.sheets,
    rowKey: ({ issueId }) => issueId,
    pageSize: onePage,
  });
  // The reload waits until the opened sheet is done with; started earlier, it could fetch the
  // issue as it was before a purchase. If opening fails, there is no reload.
  const open = async ({ issueId }: ExpertIssueModel) => {
    await openPlanSheet(issueId, "expertHome");
    void issues.reload(); // it is sold there
  };
  return (
    <CardList of={issues} emptyText="暂无计划单">
      {(issue) => <IssueCard issue={issue} onTap={() => open(issue)} />}
    </CardList>
  );
}

/** The expert's subscriptions. */
export function ExpertPackTabPage({ home }: TabProps) {
  const packs = useHomeList(home, () => fetchPackList(home.args.expertId), {
    tab: ExpertHomeTab.packs,
    rowKey: ({ id }) => id,
    pageSize: onePage,
  });
  // Serves both taps of a card, which differ just in the page they open: the pack itself or its
  // purchase.
  const openWith = async (opener: typeof openPack | typeof openPackPurchase, pack: ExpertPackModel) => {
    // The login comes first, and without one the tap ends here with no page opened.
    if (!(await Session.ensureLoggedIn())) return;
    void opener({ packId: pack.id, buyParams: pack.buyParams });
  };
  return (
    <CardList of={packs} emptyText="暂无包月">
      {(pack) => (
        <PackCard
          pack={pack}
          onTap={() => openWith(openPack, pack)}
          onSubscribe={() => openWith(openPackPurchase, pack)}
        />
      )}
    </CardList>
  );
}

/**
 * Articles and videos differ in the kind of news they ask for and in the tab they stand in; the
 * rest of the request is the same.
 */
function usePublications(home: ExpertHomeController, tab: ExpertHomeTab, type: NewsKind) {
  const { expertId } = home.args;
  // Written with || and not ??, so that an empty id is left undefined in the request just like a
  // missing profile.
  const userId = home.profile?.userId || undefined;
  return useHomeList(home, (page) => fetchPublishedNews({ expertId, userId, type }, page), {
    tab,
    rowKey: ({ id }) => id,
  });
}

export function ExpertArticlesTabView({ home }: TabProps) {
  const articles = usePublications(home, ExpertHomeTab.articles, NewsKind.article);
  return (
    <CardList of={articles}>
      {(article) => <NewsListRow item={article} onTap={() => openNewsPage(article)} />}
    </CardList>
  );
}

/** The expert's short videos, in two columns. */
export function ExpertVideoTabView({ home }: TabProps) {
  const videos = usePublications(home, ExpertHomeTab.videos, NewsKind.video);
  const { rows, state, refresher } = videos;
  // The effect does nothing at the start and returns the clearing as its cleanup, so the cache is
  // emptied when the tab is taken down. A failure is swallowed, because nobody is left to handle
  // it.
  useEffect(() => () => void ShortVideoImageCache.clear().catch(() => {}), []); // the next list tries again
  // Hands over the rows loaded so far in the order of the list, not that of the columns, along
  // with the id of the tapped one.
  const open = ({ id }: NewsItemModel) => {
    const { expertId } = home.args;
    void openShortVideos({ id, expertId, userId: home.profile?.userId, videos: rows });
  };
  return (
    <PageStateView state={state} refresher={refresher} onRetry={() => videos.startOver()}>
      <div className={styles.columns}>
        {inTwoColumns(rows).map((column, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the left one and the right one
          <div key={index}>
            {column.map((video) => (
              <ExpertHomeItem key={video.id} video={video} onTap={() => open(video)} />
            ))}
          </div>
        ))}
      </div>
    </PageStateView>
  );
}

/** Of a card: what stands below its cover, as a share of its width. */
const textShare = 0.35;

/** Each video goes where there is more room. Those that come later change nothing about the ones before. */
function inTwoColumns(videos: readonly NewsItemModel[]): NewsItemModel[][] {
  // Deals the videos out in one pass. With cover ratios 1, 0.5, 1 and 1 the first goes left
  // (1.35), the second right (2.35), the third left (2.7) and the fourth right (3.7). As a choice
  // depends just on the videos before it, loading more rows moves none of the cards on the screen.
  const columns: [NewsItemModel[], NewsItemModel[]] = [[], []];
  const heights: [number, number] = [0, 0];
  for (const video of videos) {
    // Equal heights go to the left, so the first video is at the top left.
    const shorter = heights[0] <= heights[1] ? 0 : 1;
    columns[shorter].push(video);
    // Heights are in widths of a column: 1 divided by the ratio is the cover, and the text is
    // added to it. The ratio must be above 0; at 0 the height would be infinite and the column
    // would get nothing more while the other is finite.
    heights[shorter] += 1 / coverRatio(video) + textShare;
  }
  // Both columns are returned even when one is empty, so the layout keeps its two halves and their
  // index can serve as key.
  return columns;
}
