import { rowsOrNone } from "../core/json/schema.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import {
  fetchNewsInfo,
  fetchPublishedNews,
  fetchShortVideos,
  NewsKind,
  shortVideoClass,
} from "../news/news_api.ts";
import { NewsItemModel } from "../news/news_models.ts";
import type { ShortVideosArguments } from "../pages/news_pages.ts";
import { ShortVideoModel } from "./short_video_model.ts";

/** A place in the feed. At its end the feed begins again, so that a video can have several. */
export interface FeedEntry {
  key: number;
  video: ShortVideoModel;
  /** The page of the backend that it came with. */
  page: number;
}

const pageSize = 20;
/** Pages without a new video, one after the other, before the feed counts as over. */
const mostEmptyPages = 3;

const givenVideos = rowsOrNone(NewsItemModel);

/** Tells which videos follow one another: those of everybody, or with `wish` those of an expert. */
export class ShortVideoFeed {
  /** Where the video stands that the user has tapped. */
  readonly startIndex: number;
  /** What comes next has been there before. */
  hasBegunAgain = false;
  private readonly given: readonly FeedEntry[];
  private lastKey = 0;

  constructor(private readonly wish?: ShortVideosArguments) {
    const videos = givenVideos.fromJson(wish?.videos).filter(({ video }) => video !== "");
    const page = Math.ceil(videos.length / pageSize);
    this.given = videos.map((item) => this.entryOf(ShortVideoModel.fromNews(item), page));
    this.startIndex = Math.max(0, this.placeOfWish());
  }

  /** An empty answer means that nothing will follow. */
  async fetchAfter(before: readonly FeedEntry[]): Promise<ApiResponse<FeedEntry[]>> {
    if (before.length === 0 && this.wish) {
      const first = await this.fetchWish(this.wish.id);
      if (!first.success || first.data.length > 0) return first;
    }
    if (this.wish && (this.wish.isSingle || !this.wish.expertId)) return ApiResponse.of([]);
    const next = (before.at(-1)?.page ?? 0) + 1;
    for (let page = next; page < next + mostEmptyPages; page++) {
      const reply = await this.fetchPage(page);
      if (!reply.success) return { ...reply, data: null };
      const items = "rows" in reply.data ? reply.data.rows : reply.data;
      if (items.length === 0) break;
      const known = new Set(before.map(({ video }) => video.id));
      const fresh = items.filter(
        ({ id, type, video }) => type === NewsKind.video && video !== "" && !known.has(id),
      );
      if (fresh.length === 0) continue;
      this.hasBegunAgain = false;
      return ApiResponse.of(fresh.map((item) => this.entryOf(ShortVideoModel.fromNews(item), page)));
    }
    this.hasBegunAgain = true;
    return ApiResponse.of(this.beginAgain(before));
  }

  /** What was handed over; a video that a link names alone is asked for. */
  private async fetchWish(id: number): Promise<ApiResponse<FeedEntry[]>> {
    if (id === 0 || this.placeOfWish() >= 0) return ApiResponse.of([...this.given]);
    const reply = await fetchNewsInfo(id, shortVideoClass);
    if (!reply.success) return { ...reply, data: null };
    const found = reply.data?.video ? [this.entryOf(ShortVideoModel.fromNews(reply.data), 0)] : [];
    return ApiResponse.of([...found, ...this.given]);
  }

  private fetchPage(page: number) {
    if (!this.wish) return fetchShortVideos(page);
    const { expertId = "", userId } = this.wish;
    return fetchPublishedNews({ expertId, userId: userId || undefined, type: NewsKind.video }, page);
  }

  /** Each video once more. The same page is asked for again after them: something new may have come. */
  private beginAgain(before: readonly FeedEntry[]): FeedEntry[] {
    const videos = new Map(before.map(({ video }) => [video.id, video]));
    return [...videos.values()].map((video) => this.entryOf(video, before.at(-1)!.page));
  }

  private placeOfWish(): number {
    return this.given.findIndex(({ video }) => video.id === this.wish?.id);
  }

  private entryOf(video: ShortVideoModel, page: number): FeedEntry {
    return { key: ++this.lastKey, video, page };
  }
}
