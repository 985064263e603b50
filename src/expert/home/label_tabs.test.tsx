/*
 * Checks that the label bar follows a drag before the selection does, with the real controller on
 * top of a fake backend.
 */
import { act, render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { ExpertHomeController } from "./expert_home_controller.ts";
import { ExpertHomeTabBody } from "./label_tabs.tsx";

test("while the plans are dragged, the label of the nearest page is lit, and then selected", async () => {
  // Two labels are needed, as a single one gets no bar, and their types 1 and 2 are among those
  // that labelsOf lets through.
  const labelList = ["足球", "篮球"].map((name, index) => ({ name, type: index + 1 }));
  fakeBackend({ "/user/app-user-home/userInfo": () => accept({ plan: 1, labelList }) });
  const home = openController(new ExpertHomeController({ expertId: "7" }));
  // Lets the answer of the backend arrive first; without a profile the body would show the empty
  // view.
  await act(async () => {});
  const view = render(<ExpertHomeTabBody home={home} />);
  const lit = () => view.container.querySelector("[data-lit=true]")?.textContent;
  // A position counts in pages, so 0.4 is still nearest to page 0 and 0.6 to page 1.
  const litAt = (position: number) => {
    act(() => home.labelTabs.controller.swipes.emit(position));
    return lit();
  };
  expect([0.4, 0.6, 0.4].map(litAt)).toEqual(["足球", "篮球", "足球"]);
  expect(litAt(0.6)).toBe("篮球");
  // The drag has lit the second label already, so this step shows that selecting it keeps the
  // light and moves the selection there.
  act(() => home.labelTabs.controller.select(1));
  expect([lit(), screen.getByRole("tab", { selected: true }).textContent]).toEqual(["篮球", "篮球"]);
  await act(async () => view.unmount());
});
