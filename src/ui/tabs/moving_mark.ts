import { type RefObject, useLayoutEffect } from "react";
import type { TabController } from "./tab_controller.ts";

/**
 * Keeps the mark, the last child of the row of tabs, under the selected tab, or between two of them while the pages are
 * swiped; and the selected tab on the screen.
 */
export function useMovingMark(
  row: RefObject<HTMLElement | null>,
  controller: TabController,
  selected: number,
  count: number,
) {
  useLayoutEffect(() => {
    if (count === 0) return;
    const element = row.current!;
    const bar = element.parentElement!;
    const tabs = Array.from(element.children).slice(0, count) as HTMLElement[];
    const mark = element.lastElementChild as HTMLElement;
    const middle = (index: number) => {
      const tab = tabs[Math.min(Math.max(index, 0), count - 1)]!;
      return tab.offsetLeft + tab.offsetWidth / 2;
    };
    const place = (position: number) => {
      const before = Math.floor(position);
      const x = middle(before) + (middle(before + 1) - middle(before)) * (position - before);
      mark.style.transform = `translateX(${x}px)`;
    };

    const isFirst = mark.style.transform === "";
    mark.style.transition = isFirst ? "none" : "transform 250ms ease-out";
    let shownWidth = 0;
    // Runs for the first time when the page has been laid out anyway, before it is drawn.
    const sizes = new ResizeObserver(() => {
      place(selected);
      if (shownWidth === bar.clientWidth) return;
      const isTurned = shownWidth > 0; // with the phone
      shownWidth = bar.clientWidth;
      const left = middle(selected) - shownWidth / 2;
      bar.scrollTo({ left, behavior: isFirst || isTurned ? "instant" : "smooth" });
    });
    for (const part of [bar, element, ...tabs]) sizes.observe(part);
    const swipes = controller.swipes.on((position) => {
      mark.style.transition = "none";
      place(position);
    });
    return () => {
      sizes.disconnect();
      swipes.dispose();
    };
  }, [row, controller, selected, count]);
}
