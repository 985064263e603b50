import { listOf } from "../core/json/schema.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { NewsItemModel } from "./news_models.ts";

/** What the backend is asked for; codes of the protocol. */
export const NewsKind = { article: 1, video: 3 } as const;
export type NewsKind = (typeof NewsKind)[keyof typeof NewsKind];

interface Publications {
  expertId: string;
  userId?: string;
  type: NewsKind;
}

/** A page of what an expert has published. */
export const fetchPublishedNews = (data: Publications, page: number) =>
  AppNetwork.post("/info/app-publish-do/listWithUserHome", {
    model: listOf(NewsItemModel),
    data: { data, page, pageSize: 20 },
    encrypted: false,
  });
