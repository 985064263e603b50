/*
 * Checks what AppTabBar reports, and in which order, when tabs are tapped, pages swiped or the
 * controller replaced. openBar collects the reports of all three callbacks in one array, so the
 * tests can compare their sequence.
 */
import { act, fireEvent, render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { AppTabBar } from "./app_tab_bar.tsx";
import { TabController } from "./tab_controller.ts";

function openBar(controller: TabController) {
  const reports: unknown[] = [];
  const draw = (used: TabController) => (
    <AppTabBar
      controller={used}
      tabs={["关注", "全部", "进行中", "赛程", "赛果"]}
      onTap={(index) => reports.push(`tap ${index}`)}
      onIndexChanged={(index) => reports.push(`index ${index}`)}
      onSwipe={(previous, nearest) => reports.push(`swipe ${previous} ${nearest}`)}
    />
  );
  const { rerender } = render(draw(controller));
  // Rerendering keeps the same bar mounted, so it still remembers the last tab it knew when the
  // controller changes.
  return { reports, use: (other: TabController) => rerender(draw(other)) };
}

test("a tap reports the new tab, a swipe also the page that comes nearest", () => {
  const controller = new TabController(5);
  const { reports } = openBar(controller);
  fireEvent.click(screen.getByRole("tab", { name: "赛程" }));
  // The click selects before it calls onTap, so the index comes first. splice(0) also empties the
  // array for the swipe.
  expect(reports.splice(0)).toEqual(["index 3", "tap 3"]);
  expect(screen.getByRole("tab", { selected: true }).textContent).toBe("赛程");

  act(() => {
    // 2.8 and 2.6 round to 3, the tab already nearest. 2.4 rounds to 2 and is reported; 2.1
    // changes nothing more.
    for (const position of [2.8, 2.6, 2.4, 2.1]) controller.swipes.emit(position);
    controller.select(2);
  });
  expect(reports).toEqual(["swipe 3 2", "index 2"]);
});

test("another controller reports its tab only when that is another one", () => {
  const { reports, use } = openBar(new TabController(5, 1));
  use(new TabController(5, 1));
  expect(reports).toEqual([]);
  use(new TabController(5, 4));
  expect(reports).toEqual(["index 4"]);
  // Without tabs the known index becomes null, so the next controller's index 1 isn't compared
  // with 4.
  use(new TabController(0));
  use(new TabController(5, 1)); // its tabs have only just arrived
  expect(reports).toEqual(["index 4"]);
});
