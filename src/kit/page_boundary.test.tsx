import { act, cleanup, render } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, expect, test, vi } from "vitest";
import { renewApp } from "./late_files.ts";
import { onDemand } from "./on_demand.tsx";
import { PageBoundary } from "./page_boundary.tsx";

afterEach(cleanup);

const drawn = vi.fn();
const viewOf = (name: string) =>
  onDemand(async () => ({ of }: { of: string }) => {
    drawn(name, of);
    return `${name} of ${of}`;
  });

async function openBoundary(first: () => ReactNode) {
  const boundary = (renderView: () => ReactNode) => (
    <PageBoundary render={renderView} loading="loading" renderFailure={() => "failed"} />
  );
  const { rerender, container } = await act(async () => render(boundary(first)));
  const show = (next: () => ReactNode) => act(async () => rerender(boundary(next)));
  return { show, text: () => container.textContent };
}

test("what is chosen takes the place of what was drawn before, and is drawn once", async () => {
  const [news, plans] = [viewOf("news"), viewOf("plans")];
  const { show, text } = await openBoundary(() => news.render({ of: "today" }));
  expect(text()).toBe("news of today");
  await show(() => plans.render({ of: "today" }));
  expect(text()).toBe("plans of today");
  await show(() => plans.render({ of: "Monday" }));
  expect(text()).toBe("plans of Monday");
  drawn.mockClear();
  await show(() => plans.render({ of: "Monday" }));
  expect(drawn).not.toHaveBeenCalled();
});

test("a view whose code doesn't come isn't asked for at each redraw, and blocks no other", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  renewApp.fill(async () => {});
  const load = vi.fn(async () => Promise.reject(new Error("no network")));
  const [missing, news] = [onDemand(load), viewOf("news")];
  const { show, text } = await openBoundary(() => missing.render({}));
  await show(() => missing.render({}));
  await show(() => missing.render({}));
  expect([text(), load.mock.calls.length]).toEqual(["failed", 1]);
  await show(() => news.render({ of: "today" }));
  expect(text()).toBe("news of today");
});
