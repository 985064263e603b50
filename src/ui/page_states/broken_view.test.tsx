import { act, cleanup, render } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renewApp } from "../../kit/late_files.ts";
import { onDemand, type ViewOnDemand } from "../../kit/on_demand.tsx";
import { SectionBoundary } from "./section_boundary.tsx";

const renew = vi.fn(async () => {});

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "error").mockImplementation(() => {});
  renewApp.fill(renew);
});
afterEach(cleanup);

const section = (view: ViewOnDemand<object>) => (
  <SectionBoundary render={() => view.render({})} loading="loading" />
);
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

test("a view whose code got lost comes by itself, without loading the app anew", async () => {
  const load = vi.fn(async () => () => "news");
  for (let time = 0; time < 3; time++) load.mockRejectedValueOnce(new Error("no network"));
  const News = onDemand(load);
  const { container } = render(section(News));
  await pass(1_000);
  expect(container.textContent).toContain("加载失败");
  await pass(30_000);
  expect([container.textContent, renew.mock.calls.length]).toEqual(["news", 0]);
});

test("code that comes when another view stands in the place doesn't load the app anew because of that one", async () => {
  let arrive = () => {};
  const load = vi.fn(async () => () => "news");
  load.mockRejectedValueOnce(new Error("no network"));
  load.mockReturnValueOnce(new Promise((resolve) => (arrive = () => resolve(() => "news"))));
  const { rerender } = render(section(onDemand(load)));
  await pass(1_000);
  rerender(section(onDemand(() => Promise.reject(new Error("no network")))));
  await pass(1_000);
  arrive();
  await pass(1_000);
  expect(renew).not.toHaveBeenCalled();
});
