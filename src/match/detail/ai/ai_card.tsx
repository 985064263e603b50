/*
 * Lays out the frame that the AI cards share: a header with title, note and a button for more,
 * then the children within the card, and the footer beneath it but in the same section.
 */
import type { ReactNode } from "react";
import { AppImage } from "../../../ui/images/app_image.tsx";
import styles from "./ai_card.module.css";

interface AiCardProps {
  title: string;
  /** Beside the title. */
  note: ReactNode;
  /**
   * Belongs to the button in the header alone; children bring their own.
   */
  onMore: () => void;
  children: ReactNode;
  /** Below the card. */
  footer?: ReactNode;
}

/** The frame of what is sold about a match. */
export const AiCard = ({ title, note, onMore, children, footer }: AiCardProps) => (
  <section className={styles.frame}>
    <div className={styles.card}>
      <header className={styles.header}>
        <h3>{title}</h3>
        <span className={styles.note}>{note}</span>
        <button type="button" className={styles.more} onClick={onMore}>
          更多
          <AppImage className={styles.arrow} src="assets/images/common/arrow/arrow_right.png" width={16} />
        </button>
      </header>
      {children}
    </div>
    {footer}
  </section>
);
