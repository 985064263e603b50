import type { Backend, Caller } from "../backend.ts";
import { pageOf } from "../paging.ts";
import { authors, findExpert } from "../world/experts.ts";
import { articleText, findNews, newsBefore } from "../world/news.ts";
import { ArticleKind, articlesOf, expertOfArticle, kindOfArticle } from "../world/publications.ts";
import { isFollowing } from "./follows.ts";
import { goodsOf } from "./live_goods.ts";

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
  // Some videos of this list don't say where they are: the app asks again when one is opened.
  backend.on("/info/app-do/listByClass", ({ preMinId, pageSize }) =>
    newsBefore(world.now(), preMinId ?? undefined, pageSize).map((item) =>
      item.id % 2 ? { ...item, video: undefined } : item,
    ),
  );
  backend.on("/info/app-do/recommendList", ({ id }) => newsBefore(world.now(), id, 8));

  const articleOf = (id: number) => {
    const expert = findExpert(expertOfArticle(id));
    return expert
      ? articlesOf(expert, kindOfArticle(id), world.now()).find((item) => item.id === id)
      : findNews(id, world.now());
  };
  backend.on("/info/app-do/news/info", ({ id }, caller) => {
    const article = articleOf(id);
    return (
      article && {
        ...article,
        ...(article.type === ArticleKind.video
          ? { list: newsBefore(world.now(), id, 3) }
          : { content: articleText(id) }),
        disclaimer: "以上内容仅代表作者个人观点，不构成任何投注建议。",
        ...(article.expertId && publisherFacts(article.expertId, caller)),
      }
    );
  });

  /** What changes while somebody reads or watches. */
  const publisherFacts = (expertId: string, caller: Caller) => {
    const room = world.rooms.ofExpert(expertId);
    const user = backend.userOf(caller);
    return {
      focus: Number(isFollowing(user, expertId)),
      roomId: room?.status === 1 ? room.liveId : undefined,
      expertShopCnt: Object.values(goodsOf(findExpert(expertId), { user, world })).flat().length,
    };
  };
}
