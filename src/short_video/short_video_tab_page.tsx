/*
 * Shows the vertical feed of short videos, either everybody's or those that a wish names.
 * ShortVideoTabPage creates the list controller, connects it to outside requests for more and to
 * the page being seen again, and hands it to Feed, which picks a view from the controller's rows
 * and state. The two pages at the end only add an app bar and choose whether a wish is passed.
 */
import { useEffect, useId, useRef } from "react";
import type { Emitter } from "../kit/emitter.ts";
import { useController } from "../kit/use_controller.tsx";
import type { ShortVideosArguments } from "../pages/news_pages.ts";
import { TransparentAppBar } from "../ui/bars/common_app_bar.tsx";
import { Spinner } from "../ui/controls/spinner.tsx";
import { PageEmptyView } from "../ui/page_states/state_views.tsx";
import { RefreshList } from "../ui/refresh_list/refresh_list.tsx";
import { TabPages } from "../ui/tabs/tab_pages.tsx";
import { useLightStatusBar } from "../ui/use_light_status_bar.ts";
import { useSeen } from "../ui/use_seen.ts";
import { ShortVideoCell } from "./short_video_cell.tsx";
import { ShortVideoListController } from "./short_video_list_controller.ts";
import { ShortVideoLoadFailedView } from "./short_video_load_failed_view.tsx";
import styles from "./short_video_tab_page.module.css";

interface ShortVideoTabPageProps {
  /** Names the videos; without it they are those of everybody. */
  wish?: ShortVideosArguments;
  /** The user asks for those that follow, other than by swiping. */
  moreWanted?: Emitter;
}

/** Videos to swipe through. They fill the room that they are given. */
export function ShortVideoTabPage({ wish, moreWanted }: ShortVideoTabPageProps) {
  // useId differs for each mounted page, so two feeds that are open together have different tags.
  const feed = useController(ShortVideoListController, () => new ShortVideoListController(wish), {
    tag: useId(),
  });
  // Listens anew when the feed or the emitter changes, and the cleanup drops the old listener;
  // otherwise one request would load twice.
  useEffect(() => {
    const listening = moreWanted?.on(() => void feed.loadVideos());
    return () => listening?.dispose();
  }, [feed, moreWanted]);
  const page = useRef<HTMLDivElement>(null);
  useLightStatusBar(page);
  // A ref and not state, as a change needs no render. It starts false, so the first sight of the
  // page refreshes nothing; leaving sets it, and the next return refreshes the current item.
  const wasLeft = useRef(false);
  useSeen(page, (isSeen) => {
    if (isSeen && wasLeft.current) void feed.refreshCurrentItem();
    wasLeft.current = !isSeen;
  });
  return (
    <div ref={page} className={styles.feed} data-list={wish !== undefined}>
      <Feed feed={feed} canPull={wish === undefined} />
    </div>
  );
}

function Feed({ feed, canPull }: { feed: ShortVideoListController; canPull: boolean }) {
  const { videos, tabs, refresher } = feed;
  // Rows are asked for before the state: once there are videos, a later load that is running or
  // has failed doesn't replace them with a spinner or an error.
  if (videos.rows.length > 0) {
    const pages = (
      <TabPages controller={tabs} keep="neighbours" isVertical>
        {videos.rows.map((entry) => (
          <ShortVideoCell key={entry.key} entry={entry} />
        ))}
      </TabPages>
    );
    // Only the feed of everybody can be pulled to refresh; a list with a wish shows the bare
    // pages.
    return canPull ? (
      <RefreshList refresher={refresher} showsFooter={false}>
        <div className={styles.pages}>{pages}</div>
      </RefreshList>
    ) : (
      pages
    );
  }
  if (videos.state === "loading")
    return (
      <div className={styles.loading} role="status" aria-label="加载中">
        <Spinner size={32} />
      </div>
    );
  if (videos.state === "failure") return <ShortVideoLoadFailedView onRetry={() => feed.loadVideos()} />;
  // Loaded without a failure, but no rows: the whole area is a button that loads again.
  return (
    <button type="button" className={styles.empty} onClick={() => feed.loadVideos()}>
      <PageEmptyView text="暂无视频" />
    </button>
  );
}

/** The videos of everybody on a page of their own. */
export const ShortVideoPage = () => (
  <div className={styles.page}>
    <TransparentAppBar />
    <ShortVideoTabPage />
  </div>
);

/** Those of an expert, or of a list in which one was tapped. */
export const ShortVideoListPage = (wish: ShortVideosArguments) => (
  <div className={styles.page}>
    <TransparentAppBar />
    <ShortVideoTabPage wish={wish} />
  </div>
);
