import { createContext, type ReactNode, useCallback, useContext, useState } from "react";
import styles from "./scroll_area.module.css";
import { ScrollController } from "./scroll_controller.ts";

const ScrollContext = createContext<ScrollController | null>(null);

/** The list or page in whose scrolling the calling view takes part. */
export function useScroll(): ScrollController {
  const controller = useContext(ScrollContext);
  if (!controller) throw new Error("There is no ScrollArea around this view");
  return controller;
}

interface ScrollAreaProps {
  /** Given by pages that move their list, or want to know when the user does. */
  controller?: ScrollController;
  className?: string;
  children: ReactNode;
}

/** Fills the room it is given and scrolls what is in it. */
export function ScrollArea({ controller, className = "", children }: ScrollAreaProps) {
  const [own] = useState(() => new ScrollController());
  const scroll = controller ?? own;
  const attach = useCallback((element: HTMLDivElement) => scroll.attach(element), [scroll]);
  return (
    <div className={`${styles.area} ${className}`} ref={attach}>
      <ScrollContext value={scroll}>{children}</ScrollContext>
    </div>
  );
}
