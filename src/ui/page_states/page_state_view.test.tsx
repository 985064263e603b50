import { fireEvent, render, screen } from "@testing-library/react";
import type { ComponentProps } from "react";
import { expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { PageStateView } from "./page_state_view.tsx";
import { LoginRequiredView, PageFailureView } from "./state_views.tsx";

type Props = Omit<ComponentProps<typeof PageStateView>, "children">;

const refresher = (loadsMore: boolean) =>
  new PullRefreshController({ onRefresh: () => {}, onLoadMore: loadsMore ? () => {} : undefined });

const table: [shown: string, props: Props][] = [
  ["内容", { state: "success" }],
  ["", { state: "loading" }],
  ["请稍候", { state: "loading", loadingView: "请稍候" }],
  ["加载失败轻触屏幕 重新加载", { state: "failure" }],
  ["暂无数据", { state: "empty" }],
  ["没有记录", { state: "empty", emptyText: "没有记录" }],
  ["去关注", { state: "empty", emptyText: "没有记录", emptyView: "去关注" }],
  ["内容", { state: "success", refresher: refresher(false) }],
  ["内容上拉加载更多", { state: "success", refresher: refresher(true) }],
  ["暂无数据", { state: "empty", refresher: refresher(true) }],
];

test.each(table)("shows %j for %o", (shown, props) => {
  const { container } = render(<PageStateView {...props}>内容</PageStateView>);
  expect(container.textContent).toBe(shown);
});

test("a tap on a failed page tries again", () => {
  const onRetry = vi.fn();
  render(
    <PageStateView state="failure" onRetry={onRetry}>
      内容
    </PageStateView>,
  );
  fireEvent.click(screen.getByText("加载失败"));
  expect(onRetry).toHaveBeenCalledOnce();
});

test("a page that failed for an expired login leads to the login first", async () => {
  const onRetry = vi.fn();
  const login = vi.spyOn(Session, "ensureLoggedIn").mockResolvedValue(true);
  vi.spyOn(Session, "hasExpired", "get").mockReturnValue(true);
  render(<PageFailureView onRetry={onRetry} />);
  fireEvent.click(screen.getByText("登录已失效"));
  await vi.waitFor(() => expect(onRetry).toHaveBeenCalledOnce());
  expect(login).toHaveBeenCalledOnce();
});

test("a page goes on only after a login that succeeded", async () => {
  const onLoggedIn = vi.fn();
  const login = vi.spyOn(Session, "ensureLoggedIn");
  render(<LoginRequiredView onLoggedIn={onLoggedIn} />);
  for (const [succeeds, calls] of [
    [false, 0],
    [true, 1],
  ] as const) {
    login.mockResolvedValue(succeeds);
    fireEvent.click(screen.getByRole("button", { name: "登录" }));
    await Promise.resolve();
    await Promise.resolve();
    expect(onLoggedIn).toHaveBeenCalledTimes(calls);
  }
});
