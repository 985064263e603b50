import type { CSSProperties, ReactNode } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useDialogTitleId } from "../overlay/overlay.tsx";
import styles from "./dialog_card.module.css";

export type DialogResult = "cancel" | "confirm" | "selectFirst" | "selectSecond";

interface DialogCardProps {
  /** Stands above the texts, where they can't push it out of sight. */
  note?: string;
  title?: string;
  content?: string;
  contentStyle?: CSSProperties;
  /** Stands below the content. */
  extra?: ReactNode;
  /** Each closes the dialog with its result, unless `onTap` does something else. */
  buttons: readonly { text: string; result: DialogResult }[];
  onTap?: (result: DialogResult) => void;
  stacked?: boolean;
  className?: string;
  style?: CSSProperties;
}

/** A white card with texts and a row of buttons. Long texts scroll, the buttons stay in sight. */
export function DialogCard(props: DialogCardProps) {
  const { note, title, content, contentStyle, extra, buttons, stacked, className = "", style } = props;
  const route = useRoute();
  const { onTap = (result: DialogResult) => route.close(result) } = props;
  const titleId = useDialogTitleId();
  return (
    <div className={`${styles.card} ${className}`} style={style}>
      <div className={styles.texts}>
        {note && <p className={styles.note}>{note}</p>}
        {title && (
          <h2 id={titleId} className={styles.title}>
            {title}
          </h2>
        )}
        {content && (
          <p id={title ? undefined : titleId} className={styles.content} style={contentStyle}>
            {content}
          </p>
        )}
        {extra}
      </div>
      {buttons.length > 0 && (
        <div className={`${styles.buttons} ${stacked ? styles.stacked : ""}`}>
          {buttons.map(({ text, result }) => (
            <button key={result} type="button" data-result={result} onClick={() => onTap(result)}>
              {text}
            </button>
          ))}
        </div>
      )}
    </div>
  );
}
