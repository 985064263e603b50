import { type RefObject, useEffect, useState } from "react";

/** How wide the content of a box is, and how much of it the box has no room for. */
export function useHiddenWidth(content: RefObject<HTMLElement | null>) {
  const [measured, setMeasured] = useState({ width: 0, hidden: 0 });
  useEffect(() => {
    const element = content.current!;
    const box = element.parentElement!;
    const sizes = new ResizeObserver(() => {
      const width = element.offsetWidth;
      setMeasured({ width, hidden: Math.max(0, width - box.clientWidth) });
    });
    sizes.observe(element);
    sizes.observe(box);
    return () => sizes.disconnect();
  }, [content]);
  return measured;
}
