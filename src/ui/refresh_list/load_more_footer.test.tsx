import { act, fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { Toasts } from "../../kit/toast.ts";
import type { FooterTexts } from "./load_more_footer.tsx";
import { PullRefreshController } from "./pull_refresh_controller.ts";
import { RefreshList } from "./refresh_list.tsx";

const texts: FooterTexts = {
  idle: "上拉加载",
  release: "松开刷新",
  loading: "正在加载更多内容...",
  done: "加载完成",
  failed: "加载失败",
  noMore: "没有更多内容了~",
  pulledInVain: "没有更多数据了",
};

test("a list that is pulled beyond its end says what that does, and what came of it", async () => {
  let finish = (_isLoaded: boolean) => {};
  const onLoadMore = vi.fn(() => new Promise<boolean>((resolve) => (finish = resolve)));
  const refresher = new PullRefreshController({ onRefresh: () => {}, onLoadMore });
  render(
    <RefreshList refresher={refresher} footer={texts}>
      内容
    </RefreshList>,
  );
  const row = screen.getByText("内容");
  const pullUp = (distance: number) => {
    fireEvent.touchStart(row, { touches: [{ clientX: 0, clientY: 500 }] });
    fireEvent.touchMove(row, { touches: [{ clientX: 0, clientY: 500 - distance }] });
  };
  const letGo = () => fireEvent.touchEnd(row);
  const end = async (isLoaded: boolean) => act(async () => finish(isLoaded));

  pullUp(30);
  screen.getByText("上拉加载");
  letGo();
  expect(onLoadMore).not.toHaveBeenCalled();

  pullUp(90);
  screen.getByText("松开刷新");
  letGo();
  screen.getByText("正在加载更多内容...");
  await end(false);
  screen.getByText("加载失败");

  pullUp(90);
  letGo();
  await end(true);
  screen.getByText("加载完成");
  expect(onLoadMore).toHaveBeenCalledTimes(2);

  const toast = vi.spyOn(Toasts, "show").mockReturnValue();
  act(() => refresher.setFooter("noMore"));
  screen.getByText("没有更多内容了~");
  pullUp(90);
  letGo();
  expect(toast.mock.lastCall?.[0]).toBe("没有更多数据了");
  expect(onLoadMore).toHaveBeenCalledTimes(2);
});
