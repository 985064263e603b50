import { NewsKind } from "../news/news_api.ts";
import { coverOf, type NewsItemModel } from "../news/news_models.ts";

/** A video of the feed. */
export interface ShortVideoModel {
  id: number;
  url: string;
  coverUrl: string;
  /** "video" for one of the news, which has a seek bar. */
  type: "video" | "";
  title: string;
  publicerName: string;
  publisherLogo: string;
  publicTime: string;
  /** Empty when no expert has published it. */
  expertId: string;
  /** Where the publisher is live; null when he isn't. */
  roomId: number | null;
  /** How many plans and packs the publisher sells. */
  expertShopCnt: number;
  /** As the backend says; the player knows it better. */
  isLandscape: boolean;
  /** Also while nobody has said. */
  isFocus: boolean;
}

export const ShortVideoModel = {
  fromNews: (item: NewsItemModel): ShortVideoModel => ({
    id: item.id,
    url: item.video,
    coverUrl: coverOf(item),
    type: item.type === NewsKind.video ? "video" : "",
    title: item.title,
    publicerName: item.publicerName,
    publisherLogo: item.logo,
    publicTime: item.publicTime,
    expertId: item.expertId,
    roomId: item.roomId,
    expertShopCnt: item.expertShopCnt,
    isLandscape: Number(item.imgRatio) > 1,
    isFocus: item.focus !== 0,
  }),
};
