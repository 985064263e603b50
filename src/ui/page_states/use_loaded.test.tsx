import { act, render, screen } from "@testing-library/react";
import { Suspense, use } from "react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { unreachable } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { TabController } from "../tabs/tab_controller.ts";
import { TabPages } from "../tabs/tab_pages.tsx";
import { Loaded } from "./loaded.ts";
import { LoadedPagesView } from "./loaded_pages_view.tsx";
import { LoadedView } from "./loaded_view.tsx";
import { useLoaded, useLoadedPages } from "./use_loaded.ts";

const fetchTitle = async () => ApiResponse.of("公告");
const fetchRows = async (page: number) => ApiResponse.of({ rows: page === 1 ? ["一", "二"] : [] });

function Page({ name }: { name: string }) {
  const title = useLoaded(fetchTitle);
  const reader = useLoaded(async () => ApiResponse.of<string | null>(name || null));
  const rows = useLoadedPages(fetchRows, { rowKey: (row) => row });
  return (
    <>
      <LoadedView of={title}>{(text) => <h1>{text}</h1>}</LoadedView>
      <LoadedView of={reader}>{(text) => <b>{text.length}</b>}</LoadedView>
      <LoadedPagesView of={rows}>{(row) => <p>{row}</p>}</LoadedPagesView>
      <i>{rows.rows.length}</i>
    </>
  );
}

test.each([
  ["Li", "2"],
  ["", "暂无数据"],
])("a page shows each of the things that it loads: %j", async (name, shown) => {
  const view = render(<Page name={name} />);
  await act(async () => {});
  expect(view.container.querySelector("h1")?.textContent).toBe("公告");
  expect(view.container.textContent).toContain(shown);
  expect(view.container.querySelector("i")?.textContent).toBe("2");
  await act(async () => view.unmount());
});

function WaitingPage({ fetch, waitsFor }: { fetch: typeof fetchTitle; waitsFor: Promise<unknown> }) {
  const title = useLoaded(fetch, Loaded, "title");
  use(waitsFor);
  return <h1>{title.data}</h1>;
}

test("what has a name is asked for once, also when React draws the page again before it is shown", async () => {
  const fetch = vi.fn(fetchTitle);
  const picture = new Promise((resolve) => setTimeout(resolve, 10));
  await act(async () =>
    render(
      <Suspense>
        <WaitingPage fetch={fetch} waitsFor={picture} />
      </Suspense>,
    ),
  );
  await screen.findByText("公告");
  expect(fetch).toHaveBeenCalledOnce();
});

function LostTab({ fetch }: { fetch: () => Promise<ApiResponse<string>> }) {
  return <LoadedView of={useLoaded(fetch)}>{(text) => text}</LoadedView>;
}

test("what got lost is asked for again while one sees the page and the tab that show it", async () => {
  vi.useFakeTimers();
  const fetch = vi.fn(async () => unreachable);
  const tabs = new TabController(2);
  renderPage(
    <TabPages controller={tabs} keep="visited">
      <LostTab fetch={fetch} />
      <p>other</p>
    </TabPages>,
  );
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  const isAskedAfter = async (change: () => unknown) => {
    act(() => void change());
    await pass(500);
    fetch.mockClear();
    await pass(200_000);
    return fetch.mock.calls.length > 0;
  };
  const { stack } = AppRouter;
  const open = (kind: "page" | "dialog") => stack.push({ name: "/other", kind, render: () => null });
  expect(await isAskedAfter(() => {})).toBe(true);
  expect(await isAskedAfter(() => open("page"))).toBe(false);
  expect(await isAskedAfter(() => stack.pop())).toBe(true);
  expect(await isAskedAfter(() => open("dialog"))).toBe(true);
  expect(await isAskedAfter(() => tabs.select(1))).toBe(false);
  expect(await isAskedAfter(() => tabs.select(0))).toBe(true);
});
