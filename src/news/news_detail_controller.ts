import { PageTrailService } from "../core/navigation/page_trail.ts";
import { PageType } from "../core/navigation/page_type.ts";
import { Controller } from "../kit/controller.ts";
import { openExpert } from "../pages/expert_pages.ts";
import type { NewsArguments } from "../pages/news_pages.ts";
import { LoadedForUser } from "../ui/page_states/loaded_for_user.ts";
import type { VideoPlayer } from "../ui/video/video_player.ts";
import { fetchNewsInfo, fetchRelatedNews, shortVideoClass } from "./news_api.ts";
import type { NewsItemModel } from "./news_models.ts";
import { openNewsPage } from "./open_news_item.ts";

/** An article or a video; beside a video stands what else may interest. */
export class NewsDetailController extends Controller {
  readonly detail = this.own(
    new LoadedForUser(
      () => fetchNewsInfo(this.args.id, this.args.classId),
      () => this.onDetail(),
    ),
  );
  private readonly recommended = this.own(
    new LoadedForUser(
      () => fetchRelatedNews(this.args.id, this.detail.data?.classId || shortVideoClass),
      () => this.notify(),
    ),
  );
  private player: VideoPlayer | null = null;

  constructor(
    private readonly args: NewsArguments,
    private readonly isVideo: boolean,
  ) {
    super();
  }

  /** What else may interest whoever watches the video: what the editors name, until the backend has chosen. */
  get related(): readonly NewsItemModel[] {
    return this.recommended.data ?? this.detail.data?.list ?? [];
  }

  override onInit(): void {
    PageTrailService.recordPage(PageType.newsDetail, this.args.id);
    void this.detail.load();
  }

  override onClose(): void {
    PageTrailService.leave(PageType.newsDetail, this.args.id);
  }

  readonly takePlayer = (player: VideoPlayer): void => {
    this.player = player;
  };

  async openPublisher({ expertId }: NewsItemModel): Promise<void> {
    if (expertId === "") return;
    await this.pauseWhile(openExpert({ expertId }));
    void this.detail.load();
  }

  openRelated(item: NewsItemModel): Promise<void> {
    return this.pauseWhile(openNewsPage(item));
  }

  private onDetail(): void {
    if (this.isVideo && this.detail.data && this.recommended.data === null) void this.recommended.load();
    this.notify();
  }

  /** The video pauses by itself when it is covered; one that played goes on when the user is back. */
  private async pauseWhile(closed: Promise<unknown>): Promise<void> {
    const wasPlaying = this.player?.state === "playing";
    this.player?.pause();
    await closed;
    if (wasPlaying && !this.isClosed) this.player?.play();
  }
}
