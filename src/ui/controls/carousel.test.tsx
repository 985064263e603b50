/*
 * Runs a two-slide carousel on fake timers: it must turn after one interval, and not again while
 * its page is being removed.
 */
import { act, render } from "@testing-library/react";
import { useLayoutEffect } from "react";
import { expect, test, vi } from "vitest";
import { TabController } from "../tabs/tab_controller.ts";
import { Carousel } from "./carousel.tsx";

/** Drawn below something: a moment passes between its going and the end of its effects. */
function MomentOfGoing({ ms }: { ms: number }) {
  // Layout cleanups run in tree order within the unmounting commit, so the clock moves on after
  // the carousel's own layout cleanup but before any passive effect would be cleaned up.
  useLayoutEffect(() => () => void vi.advanceTimersByTime(ms), [ms]);
  return null;
}

test("a carousel turns until its page goes, and no longer", () => {
  vi.useFakeTimers();
  vi.stubGlobal(
    "IntersectionObserver",
    class {
      constructor(private readonly tell: (entries: object[]) => void) {}
      /**
       * Without a sighting the carousel starts no interval.
       */
      observe = () => this.tell([{ intersectionRatio: 1 }]);
      disconnect() {}
    },
  );
  const slides = new TabController(2);
  const page = render(
    <>
      <Carousel controller={slides} intervalMs={4_000}>
        <p>一</p>
        <p>二</p>
      </Carousel>
      <MomentOfGoing ms={4_000} />
    </>,
  );
  act(() => vi.advanceTimersByTime(4_000));
  expect(slides.index).toBe(1);
  page.unmount();
  // One more turn would have selected (1 + 1) % 2 = 0.
  expect(slides.index).toBe(1);
});
