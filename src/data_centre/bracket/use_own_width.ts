import { type RefObject, useLayoutEffect, useRef, useState } from "react";

/** The width that the page gives an element, for drawings that fill it. */
export function useOwnWidth(): [ref: RefObject<HTMLDivElement | null>, width: number] {
  const box = useRef<HTMLDivElement>(null);
  const [width, setWidth] = useState(0);
  useLayoutEffect(() => {
    const measure = () => setWidth(box.current!.clientWidth);
    measure();
    const size = new ResizeObserver(measure);
    size.observe(box.current!);
    return () => size.disconnect();
  }, []);
  return [box, width];
}
