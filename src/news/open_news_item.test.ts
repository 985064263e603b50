import { beforeEach, expect, test } from "vitest";
import { followedExperts } from "../account/follow/follow_marks.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../core/testing/fake_backend.ts";
import { fetchNewsInfo } from "./news_api.ts";
import { NewsItemModel } from "./news_models.ts";
import { openNewsItem, openNewsPage } from "./open_news_item.ts";

const info = "/info/app-do/news/info";
const { stack } = AppRouter;
const settle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(startWithEmptyPages);

test.each([
  [1, "", "/news/detail", "/news/detail"],
  [2, "", "/news/detail", "/news/detail"],
  [3, "/a.mp4", "/shortVideo/list", "/news/detail/video"],
  [3, "", "/shortVideo/list", "/news/detail/video"],
  [5, "", "/main", "/main"],
])("an item of type %i at %j opens %s, and beside articles %s", async (type, video, alone, beside) => {
  fakeBackend({ [info]: () => accept({ id: 7, type: 3, video: "/a.mp4" }) });
  const item = NewsItemModel.create({ id: 7, type, video });
  void openNewsItem(item);
  await settle();
  expect(AppRouter.currentRoute).toBe(alone);
  startWithEmptyPages();
  void openNewsPage(item);
  expect(AppRouter.currentRoute).toBe(beside);
});

test("a publisher whom the user has left on another phone isn't followed here either", async () => {
  fakeBackend({ [info]: () => accept({ id: 7, expertId: "5", focus: 0 }) });
  followedExperts.set(["5"], true);
  await fetchNewsInfo(7);
  expect(followedExperts.has("5", true)).toBe(false);
});

test("a class that a list doesn't name isn't sent", async () => {
  const calls = fakeBackend({});
  await openNewsItem(NewsItemModel.create({ id: 7, type: 3 }));
  expect(calls).toEqual([[info, { id: 7 }]]);
});

test("a video that comes late opens over nothing else", async () => {
  let answer = (_: ReturnType<typeof accept>) => {};
  fakeBackend({ [info]: () => new Promise((resolve) => (answer = resolve)) });
  void openNewsItem(NewsItemModel.create({ id: 7, type: 3 }));
  void AppRouter.push("/mine/elsewhere");
  answer(accept({ id: 7, video: "/a.mp4" }));
  await settle();
  expect(stack.topPage?.name).toBe("/mine/elsewhere");
});
