import { parseIntOrZero } from "../core/json/schema.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";

export interface NewsArguments {
  id: number;
  /** The section that it stands in. */
  classId?: number;
}

const newsOpener = (path: string) =>
  pageOpener<NewsArguments, void, Required<NewsArguments>>(path, ({ id, classId }) => ({
    id: parseIntOrZero(id),
    classId: parseIntOrZero(classId),
  }));

export const openArticle = newsOpener("/news/detail");
export const openNewsVideo = newsOpener("/news/detail/video");

export interface ShortVideosArguments {
  /** The video that is shown first. */
  id: number;
  /** Whose videos they are. */
  expertId?: string;
  userId?: string;
  /** The records of a list: with them the feed stands before it has loaded anything. */
  videos?: unknown;
  /** No others follow them. */
  isSingle?: boolean;
}

/** Short videos, one below the other. */
export const openShortVideos = pageOpener<ShortVideosArguments>("/shortVideo/list", (jump) => ({
  id: parseIntOrZero(jump.id),
  expertId: idText(jump.expertId),
  userId: idText(jump.userId),
  videos: jump.videos,
  isSingle: jump.isSingle === true,
}));
