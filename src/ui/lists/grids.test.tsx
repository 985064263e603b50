import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { PagedIconGrid } from "./paged_icon_grid.tsx";
import { RowGridList } from "./row_grid_list.tsx";

const entries = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ title: `入口${index}`, imgUrl: "/icon.png" }));

test("entries that don't fit go to further pages, with dots below", () => {
  const onTap = vi.fn();
  const draw = (count: number) => (
    <PagedIconGrid entries={entries(count)} rows={2} columns={4} onTap={onTap} />
  );
  const { container, rerender } = render(draw(7));
  expect(container.querySelectorAll("i")).toHaveLength(0);
  rerender(draw(9));
  expect(container.querySelectorAll("i")).toHaveLength(2);
  fireEvent.click(screen.getByText("入口8"));
  expect(onTap).toHaveBeenCalledWith(entries(9)[8], 8);
});

test("the place of an entry without a picture stays empty", () => {
  const [first, second] = entries(2);
  const { container } = render(
    <PagedIconGrid entries={[first!, { title: "", imgUrl: "" }, second!]} onTap={() => {}} />,
  );
  const places = screen.getByText("入口0").closest("button")!.parentElement!.children;
  expect([...places].map((place) => place.textContent)).toEqual(["入口0", "", "入口1"]);
  expect(container.querySelectorAll("button")).toHaveLength(2);
});

test("a grid without cells says so between header and footer", () => {
  const { container } = render(
    <RowGridList state="success" perRow={2} header="推荐" footer="展开">
      {[]}
    </RowGridList>,
  );
  expect(container.textContent).toBe("推荐暂无直播展开");
});
