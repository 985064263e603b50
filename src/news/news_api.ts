import { followedExperts } from "../account/follow/follow_marks.ts";
import { optional, record, rowsOf } from "../core/json/schema.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { NewsDetailModel, NewsItemModel } from "./news_models.ts";

/** What the backend is asked for; codes of the protocol. */
export const NewsKind = { article: 1, video: 3 } as const;
export type NewsKind = (typeof NewsKind)[keyof typeof NewsKind];

/** The class of the short videos. */
export const shortVideoClass = 62;

/** An article or a video as it is now; null when there is none. Its class is 0 when nobody knows it. */
export const fetchNewsInfo = (id: number, classId = 0) =>
  AppNetwork.post("/info/app-do/news/info", {
    model: optional(
      followedExperts.learnFrom(NewsDetailModel, ({ expertId, focus }) => [expertId, focus === 1]),
    ),
    data: { id, ...(classId && { classId }) },
    showToast: false,
  });

/** A page of the short videos of everybody. */
export const fetchShortVideos = (page: number) =>
  AppNetwork.post("/info/app-do/list", {
    model: record({ rows: rowsOf(NewsItemModel) }),
    data: { data: { id: shortVideoClass }, page, pageSize: 20 },
    showToast: false,
  });

/** The next articles and videos of a class: those with smaller ids than all before. */
export function fetchNewsOfClass(classId: number, before: readonly NewsItemModel[], pageSize: number) {
  const ids = before.map(({ id }) => id).filter((id) => id > 0); // an advert may have none
  return AppNetwork.post("/info/app-do/listByClass", {
    model: rowsOf(NewsItemModel),
    data: { classId, preMinId: ids.length > 0 ? Math.min(...ids) : null, pageSize },
    showToast: false,
  });
}

/** What else may interest whoever watches this video. */
export const fetchRelatedNews = (id: number, classId: number) =>
  AppNetwork.post("/info/app-do/recommendList", {
    model: rowsOf(NewsItemModel, ({ id }) => id),
    data: { id, classId },
    encrypted: false,
  });

interface Publications {
  expertId: string;
  userId?: string;
  type: NewsKind;
}

/** A page of what an expert has published. */
export const fetchPublishedNews = (data: Publications, page: number) =>
  AppNetwork.post("/info/app-publish-do/listWithUserHome", {
    model: rowsOf(NewsItemModel),
    data: { data, page, pageSize: 20 },
    encrypted: false,
  });
