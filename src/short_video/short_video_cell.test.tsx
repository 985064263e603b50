/*
 * Checks that the cell falls back to its loading sign when the cover fails, before any tap has
 * made a player.
 */
import { fireEvent, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { renderPage } from "../core/testing/render_page.tsx";
import { NewsItemModel } from "../news/news_models.ts";
import { ShortVideoCell } from "./short_video_cell.tsx";
import { ShortVideoModel } from "./short_video_model.ts";

test("a video whose cover can't be had shows that it loads", () => {
  const news = NewsItemModel.fromJson({ id: 1, type: 3, video: "/goal.mp4", imgs: "/cover.png" });
  const video = ShortVideoModel.fromNews(news);
  renderPage(<ShortVideoCell entry={{ key: 1, page: 1, video }} />);
  const cover = document.querySelector(`img[src="${video.coverUrl}"]`)!;
  // The sign is the fallback inside `OptionalImage`, so it must be absent while the cover may
  // still come.
  expect(screen.queryByLabelText("加载中")).toBeNull();
  fireEvent.error(cover);
  expect(cover.isConnected).toBe(false);
  // Is a check by itself: `getByLabelText` throws when nothing matches.
  screen.getByLabelText("加载中");
});
