import { act, cleanup, render } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { renewApp } from "../../kit/late_files.ts";
import { onDemand } from "../../kit/on_demand.tsx";
import { SectionBoundary } from "./section_boundary.tsx";

afterEach(cleanup);

test("a view whose code got lost comes by itself, without loading the app anew", async () => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockImplementation(() => {});
  const renew = vi.fn(async () => {});
  renewApp.fill(renew);
  const load = vi.fn(async () => () => "news");
  for (let time = 0; time < 3; time++) load.mockRejectedValueOnce(new Error("no network"));
  const News = onDemand(load);
  const { container } = render(<SectionBoundary render={() => News.render({})} loading="loading" />);
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  expect(container.textContent).toContain("加载失败");
  await act(() => vi.advanceTimersByTimeAsync(30_000));
  expect([container.textContent, renew.mock.calls.length]).toEqual(["news", 0]);
});
