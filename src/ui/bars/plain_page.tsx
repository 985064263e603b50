import type { ReactNode } from "react";
import { ScrollArea } from "../lists/scroll_area.tsx";
import { CommonAppBar } from "./common_app_bar.tsx";
import styles from "./plain_page.module.css";

interface PlainPageProps {
  title?: ReactNode;
  /** At the right end of the bar. */
  actions?: ReactNode;
  background?: string;
  /** False for lists and tabs, which scroll by themselves and reach to the edges. */
  scrolls?: boolean;
  /** Always in sight below the content, such as the button that the page is about. */
  bottom?: ReactNode;
  /** Of the content that scrolls, to change the space around it. */
  className?: string;
  children: ReactNode;
}

/** A page as most are: a bar with the way back above cards on grey. */
export const PlainPage = ({
  title,
  actions,
  background = "var(--background)",
  scrolls = true,
  bottom,
  className = "",
  children,
}: PlainPageProps) => (
  <div className={styles.page} style={{ background }}>
    <CommonAppBar title={title} actions={actions} />
    {scrolls ? <ScrollArea className={`${styles.content} ${className}`}>{children}</ScrollArea> : children}
    {bottom && <div className={styles.bottom}>{bottom}</div>}
  </div>
);
