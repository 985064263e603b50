import { type CSSProperties, type ReactNode, useEffect, useRef } from "react";
import { assetUrl } from "../images/asset_url.ts";
import { ScrollArea, useScroll } from "../lists/scroll_area.tsx";
import type { ScrollController } from "../lists/scroll_controller.ts";
import { type FooterTexts, LoadMoreFooter } from "./load_more_footer.tsx";
import { PullGesture } from "./pull_gesture.ts";
import type { PullRefreshController } from "./pull_refresh_controller.ts";
import styles from "./refresh_list.module.css";

interface RefreshListProps {
  refresher: PullRefreshController;
  scroll?: ScrollController;
  /** What its end says, where it isn't the usual. */
  footer?: Partial<FooterTexts>;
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

/** A browser loads it when the header is first in sight. */
const headerPicture = {
  "--picture": `url("${assetUrl("assets/images/common/loading_a.gif")}")`,
} as CSSProperties;

/** What can be pulled down inside a `ScrollArea`. */
export function RefreshContent({
  refresher,
  footer,
  showsFooter = true,
  children,
}: Omit<RefreshListProps, "scroll">) {
  const scroll = useScroll();
  const content = useRef<HTMLDivElement>(null);
  useEffect(() => new PullGesture(scroll, content.current!, refresher).start(), [scroll, refresher]);
  return (
    <div className={styles.content} ref={content}>
      <div className={styles.header} style={headerPicture} aria-hidden />
      {children}
      {showsFooter && refresher.loadsMore && <LoadMoreFooter refresher={refresher} texts={footer} />}
    </div>
  );
}
