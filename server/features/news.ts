import type { Backend, Caller } from "../backend.ts";
import { pageOf } from "../paging.ts";
import { authors, findExpert } from "../world/experts.ts";
import { packsOf } from "../world/packs.ts";
import { ArticleKind, articlesOf, expertOfArticle, kindOfArticle } from "../world/publications.ts";
import { isFollowing } from "./follows.ts";
import { liveRoomOf } from "./live_rooms.ts";

/** The class of the short videos. */
const shortVideos = 62;

/** Articles and videos of all experts. */
export function newsEndpoints(backend: Backend): void {
  const { world } = backend;
  const videos = () =>
    authors
      .flatMap((expert) => articlesOf(expert, ArticleKind.video, world.now()))
      .sort((a, b) => b.publishTime.localeCompare(a.publishTime));

  backend.on("/info/app-do/list", ({ data, ...page }) => ({
    rows: data.id === shortVideos ? pageOf(videos(), page) : [],
  }));
  backend.on("/info/app-do/news/info", ({ id }, caller) => {
    const expert = findExpert(expertOfArticle(id));
    const article =
      expert && articlesOf(expert, kindOfArticle(id), world.now()).find((item) => item.id === id);
    return article && { ...article, ...publisherFacts(article.expertId, caller) };
  });

  /** What changes while somebody reads or watches. */
  const publisherFacts = (expertId: string, caller: Caller) => {
    const room = liveRoomOf(expertId, world);
    return {
      focus: Number(isFollowing(backend.userOf(caller), expertId)),
      roomId: room?.status === 1 ? room.liveId : undefined,
      expertShopCnt: packsOf(findExpert(expertId)!).length,
    };
  };
}
