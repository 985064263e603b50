/*
 * Serves the news lists, the short videos and the page of a single article. Articles come from two
 * stores, the experts' publications and the general news, and the detail handler brings both into
 * one shape before it adds facts about the publisher that depend on the caller.
 */
import type { Backend, Caller } from "../backend.ts";
import { pageOf } from "../paging.ts";
import { authors, findExpert } from "../world/experts.ts";
import { ArticleKind } from "../world/publications.ts";
import { isFollowing } from "./follows.ts";
import { goodsOf } from "./live_goods.ts";

/** The class of the short videos. */
const shortVideos = 62;

/** Articles and videos of all experts. */
export function newsEndpoints(backend: Backend): void {
  const { world } = backend;
  const { news, publications } = world;
  // Each author's videos are gathered into one new array and sorted by at, the latest first, so
  // that pageOf cuts its pages from a common order.
  const videos = () =>
    authors.flatMap((expert) => publications.by(expert, ArticleKind.video)).sort((a, b) => b.at - a.at);

  backend.on("/info/app-do/list", ({ data, ...page }) => ({
    rows: data.id === shortVideos ? pageOf(videos(), page).map((video) => publications.rowOf(video)) : [],
  }));
  // Some videos of this list don't say where they are: the app asks again when one is opened.
  backend.on("/info/app-do/listByClass", ({ preMinId, pageSize }) =>
    news
      .before(preMinId ?? undefined, pageSize)
      .map((item) => (item.id % 2 ? { ...item, video: undefined } : item)),
  );
  backend.on("/info/app-do/recommendList", ({ id }) => news.before(id, 8));

  backend.on("/info/app-do/news/info", ({ id }, caller) => {
    // Publications are searched first, so they win if both stores know the id. When neither does,
    // the answer is undefined.
    const column = publications.find(id);
    const article = column ? publications.rowOf(column) : news.find(id);
    return (
      article && {
        ...article,
        ...(article.type === ArticleKind.video
          ? { list: news.before(id, 3) }
          : { content: column ? publications.textOf(column) : news.textOf(id) }),
        disclaimer: "以上内容仅代表作者个人观点，不构成任何投注建议。",
        ...(article.expertId && publisherFacts(article.expertId, caller)),
      }
    );
  });

  /** What changes while somebody reads or watches. */
  const publisherFacts = (expertId: string, caller: Caller) => {
    // The live id is given while the room's status is 1; otherwise roomId stays undefined and
    // drops out of the JSON.
    const room = world.rooms.ofExpert(expertId);
    const user = backend.userOf(caller);
    return {
      focus: Number(isFollowing(user, expertId)),
      roomId: room?.status === 1 ? room.liveId : undefined,
      expertShopCnt: Object.values(goodsOf(findExpert(expertId), { user, world })).flat().length,
    };
  };
}
