import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { ScrollArea, useScroll } from "../lists/scroll_area.tsx";
import type { ScrollController } from "../lists/scroll_controller.ts";
import { ScrollDriverContext } from "../lists/scroll_driver.ts";
import { LoadMoreFooter } from "./load_more_footer.tsx";
import type { PullRefreshController } from "./pull_refresh_controller.ts";
import styles from "./refresh_list.module.css";

interface UpwardListProps {
  /** `toNewest()` leads back to the lower end. */
  scroll?: ScrollController;
  /** Its `onLoadMore` brings older rows, at the upper end. */
  refresher?: PullRefreshController;
  /** The user has come to the newest row, or has left it to read older ones. */
  onNewestSeen?: (isSeen: boolean) => void;
  /** The rows, the newest last. */
  children: ReactNode;
}

/**
 * A list that rests at its lower end, such as a chat. There new rows push the others up; while the user reads older ones
 * nothing moves, whatever comes at either end.
 */
export const UpwardList = ({ scroll, refresher, onNewestSeen, children }: UpwardListProps) => (
  <ScrollDriverContext value={undefined}>
    <ScrollArea controller={scroll} className={styles.upward}>
      <div>
        {refresher?.loadsMore && (
          <LoadMoreFooter refresher={refresher} texts={{ idle: "下拉查看更多消息", noMore: "" }} />
        )}
        {children}
        {onNewestSeen && <LowerEnd onSeen={onNewestSeen} />}
      </div>
    </ScrollArea>
  </ScrollDriverContext>
);

function LowerEnd({ onSeen }: { onSeen: (isSeen: boolean) => void }) {
  const scroll = useScroll();
  const end = useRef<HTMLDivElement>(null);
  const report = useEffectEvent(onSeen);
  useEffect(() => {
    const look = (entries: IntersectionObserverEntry[]) => report(entries.at(-1)!.isIntersecting);
    const observer = new IntersectionObserver(look, { root: scroll.element });
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, [scroll]);
  return <div ref={end} className={styles.lower_end} />;
}
