import { type ReactNode, useEffect, useRef } from "react";
import { AppImage } from "../images/app_image.tsx";
import { ScrollArea, useScroll } from "../lists/scroll_area.tsx";
import type { ScrollController } from "../lists/scroll_controller.ts";
import { LoadMoreFooter } from "./load_more_footer.tsx";
import { PullGesture } from "./pull_gesture.ts";
import type { PullRefreshController } from "./pull_refresh_controller.ts";
import styles from "./refresh_list.module.css";

interface RefreshListProps {
  refresher: PullRefreshController;
  scroll?: ScrollController;
  /** Shown after the last row when no more will come. */
  noMoreText?: string;
  /** False while there are no rows to add more to. */
  showsFooter?: boolean;
  children: ReactNode;
}

/** A list that is refreshed by a pull at its top and, when its controller can, loads more at its end. */
export function RefreshList({ scroll, ...content }: RefreshListProps) {
  return (
    <ScrollArea controller={scroll}>
      <RefreshContent {...content} />
    </ScrollArea>
  );
}

/** What can be pulled down inside a `ScrollArea`. */
export function RefreshContent({
  refresher,
  noMoreText,
  showsFooter = true,
  children,
}: Omit<RefreshListProps, "scroll">) {
  const scroll = useScroll();
  const content = useRef<HTMLDivElement>(null);
  useEffect(() => new PullGesture(scroll, content.current!, refresher).start(), [scroll, refresher]);
  return (
    <div className={styles.content} ref={content}>
      <div className={styles.header} aria-hidden>
        <AppImage src="assets/images/common/loading_a.gif" width={60} />
      </div>
      {children}
      {showsFooter && refresher.loadsMore && <LoadMoreFooter refresher={refresher} noMoreText={noMoreText} />}
    </div>
  );
}
