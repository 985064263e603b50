import { AppEventBus, EventBusMsgType } from "../core/event_bus.ts";
import { stopAllLivePlayback, videoPause } from "../core/live_playback.ts";
import { NextTry } from "../core/net/next_try.ts";
import { Session } from "../core/session.ts";
import { Controller } from "../kit/controller.ts";
import { showToastMessage } from "../kit/toast.ts";
import { fetchNewsInfo, shortVideoClass } from "../news/news_api.ts";
import type { ShortVideosArguments } from "../pages/news_pages.ts";
import { LoadedPages } from "../ui/page_states/loaded_pages.ts";
import { PullRefreshController } from "../ui/refresh_list/pull_refresh_controller.ts";
import { TabController } from "../ui/tabs/tab_controller.ts";
import { type FeedEntry, ShortVideoFeed } from "./short_video_feed.ts";
import { ShortVideoModel } from "./short_video_model.ts";

/** The next videos are asked for when no more than these follow. */
const leastAhead = 2;

/** Which short videos there are, and which of them is on the screen. Its cell plays it. */
export class ShortVideoListController extends Controller {
  /** The videos stand one below the other. */
  readonly tabs: TabController;
  readonly videos: LoadedPages<FeedEntry>;
  readonly refresher = new PullRefreshController({ onRefresh: () => this.refresh() });
  private readonly feed: ShortVideoFeed;
  private shownKey: number | undefined;
  private readonly nextTry = this.own(new NextTry());

  constructor(private readonly wish?: ShortVideosArguments) {
    super();
    this.feed = new ShortVideoFeed(wish);
    this.tabs = new TabController(0, this.feed.startIndex);
    const rules = { rowKey: ({ key }: FeedEntry) => key };
    const fetch = (_: number, before: readonly FeedEntry[]) => this.feed.fetchAfter(before);
    this.videos = this.own(new LoadedPages(fetch, () => this.followFeed(), rules));
  }

  override onInit(): void {
    this.own(this.tabs.changes.on(() => this.followFeed({ isSwipe: true })));
    this.own(Session.changes.on(() => this.refreshCurrentItem()));
    this.own(AppEventBus.on(EventBusMsgType.liveListRefreshNeeded, () => this.refreshCurrentItem()));
    void this.videos.load();
  }

  override onReady(): void {
    if (this.wish) stopAllLivePlayback();
  }

  /** Those that follow, unless enough are there; the first ones as long as there are none. */
  async loadVideos({ showEndToast = false } = {}): Promise<void> {
    const ahead = this.videos.rows.length - 1 - this.tabs.index;
    if (this.videos.rows.length === 0) this.videos.startOver();
    else if (ahead <= leastAhead) await this.videos.refresher.loadMore();
    if (showEndToast && ahead === 0 && this.feed.hasBegunAgain) showToastMessage("没有更多数据了");
  }

  /** The feed from its start, with what is new. */
  async refresh(): Promise<boolean> {
    videoPause.emit();
    const isCurrent = await this.videos.refresh();
    if (isCurrent) this.tabs.select(0);
    return isCurrent;
  }

  /** Lists don't say everything, and what they say may have changed: who is live, what is sold, the video's address. */
  async refreshCurrentItem(): Promise<void> {
    const shown = this.videos.rows[this.tabs.index];
    if (!shown) return;
    const { id } = shown.video;
    this.nextTry.begin(() => this.refreshCurrentItem());
    const reply = await fetchNewsInfo(id, shortVideoClass);
    if (this.videos.rows[this.tabs.index]?.video.id === id) this.nextTry.end(reply);
    if (!reply.success || !reply.data) return;
    const fresh = ShortVideoModel.fromNews(reply.data);
    const update = (video: ShortVideoModel) => ({ ...fresh, url: fresh.url || video.url });
    this.videos.change((rows) =>
      rows.map((entry) => (entry.video.id === id ? { ...entry, video: update(entry.video) } : entry)),
    );
  }

  private followFeed({ isSwipe = false } = {}): void {
    const { rows } = this.videos;
    this.tabs.length = rows.length;
    const key = rows[this.tabs.index]?.key;
    if (key !== undefined && key !== this.shownKey) {
      this.shownKey = key;
      void this.refreshCurrentItem();
      void this.loadVideos({ showEndToast: isSwipe });
    }
    this.notify();
  }
}
