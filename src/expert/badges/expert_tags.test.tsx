/*
 * Takes PlanTagList through unfolding and folding with invented sizes, since the test's DOM lays
 * nothing out. The stubbed observer only collects callbacks, and layOut plays the browser by
 * calling them.
 */
import { act, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { PlanTagList } from "./expert_tags.tsx";

afterEach(() => {
  vi.unstubAllGlobals();
});

test("tags that need a second line can be unfolded and folded again", () => {
  const measures = new Set<() => void>();
  vi.stubGlobal(
    "ResizeObserver",
    class {
      constructor(private readonly measure: () => void) {}
      observe = () => measures.add(this.measure);
      disconnect = () => measures.delete(this.measure);
    },
  );
  // What is no longer on the page has no height.
  const height = (ofPart: number) =>
    function (this: Element) {
      return this.isConnected ? ofPart : 0;
    };
  vi.spyOn(Element.prototype, "scrollHeight", "get").mockImplementation(height(36));
  vi.spyOn(HTMLElement.prototype, "clientHeight", "get").mockImplementation(height(16));
  const layOut = () =>
    act(() => {
      // Over a copy, so that observers added or removed meanwhile don't change the loop.
      for (const measure of [...measures]) measure();
    });

  render(<PlanTagList>擅长英超</PlanTagList>);
  // The first pass finds 36 > 16 and moves the tags into a button, which mounts them anew with a
  // new observer. The second pass lets that one measure too.
  layOut();
  layOut();
  const isOpen = () => screen.getByRole("button").getAttribute("aria-expanded");
  const states = [isOpen()];
  // Two rounds, one for each character. While unfolded nothing is observed, so the button stays
  // and can fold the tags again.
  for (const _ of "12") {
    fireEvent.click(screen.getByRole("button"));
    layOut();
    states.push(isOpen());
  }
  expect(states).toEqual(["false", "true", "false"]);
});
