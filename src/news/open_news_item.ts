import { AppRouter } from "../core/navigation/app_router.ts";
import { showUnlessTold } from "../kit/toast.ts";
import { openArticle, openNewsVideo, openShortVideos } from "../pages/news_pages.ts";
import { showLoadingWhile } from "../ui/overlay/loading_overlay.tsx";
import { fetchNewsInfo, NewsKind } from "./news_api.ts";
import { isArticle, type NewsItemModel } from "./news_models.ts";

/** Opens what stands in a list of articles and videos. Some lists leave out where a video is. */
export async function openNewsItem(item: NewsItemModel): Promise<void> {
  if (isArticle(item)) return openArticle({ id: item.id, classId: item.classId });
  if (item.type !== NewsKind.video) return;
  if (item.video !== "") return openVideo(item);
  const isStillHere = AppRouter.markPlaceForPage();
  const { data } = await showLoadingWhile(fetchNewsInfo(item.id, item.classId));
  if (!isStillHere()) return;
  if (data) void openVideo(data);
  else showUnlessTold("信息异常");
}

/** The same for lists beside other articles: a video has a page like theirs there. */
export async function openNewsPage(item: NewsItemModel): Promise<void> {
  const { id, classId } = item;
  if (isArticle(item)) await openArticle({ id, classId });
  if (item.type === NewsKind.video) await openNewsVideo({ id, classId });
}

const openVideo = (item: NewsItemModel) =>
  openShortVideos({ id: item.id, expertId: item.expertId, videos: [item], isSingle: true });
