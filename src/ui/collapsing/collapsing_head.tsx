import { createContext, type ReactNode, useContext, useLayoutEffect, useRef, useState } from "react";
import { ScrollArea } from "../lists/scroll_area.tsx";
import { ScrollDriverContext } from "../lists/scroll_driver.ts";
import type { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { RefreshContent } from "../refresh_list/refresh_list.tsx";
import styles from "./collapsing_head.module.css";
import { HeadController } from "./head_controller.ts";

const HeadContext = createContext<HeadController | undefined>(undefined);

interface MovingPartProps {
  className?: string;
  children?: ReactNode;
}

/**
 * What fades or moves in the head or in its bar while the head goes: the `animation-name` of its class says how.
 */
export const MovingPart = ({ className = "", children }: MovingPartProps) => (
  <div ref={useContext(HeadContext)?.addMovingPart} className={`${styles.moving_part} ${className}`}>
    {children}
  </div>
);

interface CollapsingHeadProps {
  /** Given by pages that want to know where the head stands. */
  controller?: HeadController;
  head: ReactNode;
  /** Stays at the upper edge, over the head. */
  bar?: ReactNode;
  /** One pull above the head refreshes the page. Without it each list has its own, below the head. */
  refresher?: PullRefreshController;
  /** What fills the page once the head is gone, such as tabs with lists. */
  children: ReactNode;
}

/** A head that goes up before the lists below it scroll. */
export function CollapsingHead({ controller, head, bar, refresher, children }: CollapsingHeadProps) {
  const [own] = useState(() => new HeadController());
  const scroll = controller ?? own;
  scroll.hasPull = refresher !== undefined;
  const content = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const [barElement, headElement, body, runway] = content.current!.children as unknown as HTMLElement[];
    const parts = {
      content: content.current!,
      bar: barElement!,
      head: headElement!,
      body: body!,
      runway: runway!,
    };
    return scroll.start(parts);
  }, [scroll]);
  const page = (
    <div ref={content} className={styles.content}>
      <HeadContext value={scroll}>
        <div className={styles.bar}>{bar}</div>
        <div className={styles.head}>{head}</div>
      </HeadContext>
      <div className={styles.body}>
        <ScrollDriverContext value={scroll}>{children}</ScrollDriverContext>
      </div>
      <div />
    </div>
  );
  return (
    <ScrollArea controller={scroll.area} className={styles.area}>
      {refresher ? (
        <RefreshContent refresher={refresher} showsFooter={false}>
          {page}
        </RefreshContent>
      ) : (
        page
      )}
    </ScrollArea>
  );
}
