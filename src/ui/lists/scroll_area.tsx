import { createContext, type ReactNode, useCallback, useContext, useEffect, useState } from "react";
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

const focusable = "a[href], button:enabled, input, textarea, select, iframe, [tabindex]";

/** Texts are scrolled with a keyboard when their area takes the focus; elsewhere what stands in it does, also once it has come. */
const useReachableTexts = (scroll: ScrollController) =>
  useEffect(() => {
    const element = scroll.element!;
    const look = () => {
      if (element.querySelector(focusable)) element.removeAttribute("tabindex");
      else element.tabIndex = 0;
    };
    look();
    const changes = new MutationObserver(look);
    changes.observe(element, { childList: true, subtree: true });
    return () => changes.disconnect();
  }, [scroll]);

/** Fills the room it is given and scrolls what is in it. */
export function ScrollArea({ controller, className = "", children }: ScrollAreaProps) {
  const [own] = useState(() => new ScrollController());
  const scroll = controller ?? own;
  const driver = useContext(ScrollDriverContext);
  useReachableTexts(scroll);
  const attach = useCallback((element: HTMLDivElement) => scroll.attach(element, driver), [scroll, driver]);
  return (
    <div className={`${styles.area} ${driver ? styles.driven : ""} ${className}`} ref={attach}>
      <ScrollContext value={scroll}>
        <ScrollDriverContext value={undefined}>{children}</ScrollDriverContext>
      </ScrollContext>
    </div>
  );
}
