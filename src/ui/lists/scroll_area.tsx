import { createContext, type ReactNode, useCallback, useContext, useState } from "react";
import styles from "./scroll_area.module.css";
import { ScrollController } from "./scroll_controller.ts";
import { ScrollDriverContext } from "./scroll_driver.ts";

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
  const driver = useContext(ScrollDriverContext);
  const attach = useCallback((element: HTMLDivElement) => scroll.attach(element, driver), [scroll, driver]);
  return (
    <div className={`${styles.area} ${driver ? styles.driven : ""} ${className}`} ref={attach}>
      <ScrollContext value={scroll}>
        <ScrollDriverContext value={undefined}>{children}</ScrollDriverContext>
      </ScrollContext>
    </div>
  );
}
