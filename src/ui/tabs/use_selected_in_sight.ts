import { type RefObject, useLayoutEffect, useRef } from "react";

/**
 * For a row that scrolls sideways and has a `position`: keeps the selected one in its middle. The page around the row stays
 * where it is.
 */
export function useSelectedInSight(selected: number): RefObject<HTMLDivElement | null> {
  const row = useRef<HTMLDivElement>(null);
  const isOpen = useRef(false);
  useLayoutEffect(() => {
    const { children, clientWidth } = row.current!;
    const one = children[selected] as HTMLElement | undefined;
    if (!one) return;
    const left = one.offsetLeft - (clientWidth - one.offsetWidth) / 2;
    row.current!.scrollTo({ left, behavior: isOpen.current ? "smooth" : "instant" });
    isOpen.current = true;
  }, [selected]);
  return row;
}
