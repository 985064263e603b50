import { act, render } from "@testing-library/react";
import { expect, test } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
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
