import type { CSSProperties, ReactNode } from "react";
import { showAppDialog } from "../overlay/app_overlays.tsx";
import styles from "./confirm_sheet.module.css";
import { DialogCard, type DialogResult } from "./dialog_card.tsx";

export interface ConfirmSheetConfig {
  title?: string;
  content?: string;
  /** A button without a text isn't shown. */
  cancelText?: string;
  confirmText?: string;
  contentAlign?: CSSProperties["textAlign"];
  /** Whether a tap beside the card closes it. */
  dismissible?: boolean;
  minHeight?: number;
  /** See `OverlayOptions`. */
  standsAlone?: boolean;
  /** Stands below the content. */
  extra?: ReactNode;
}

/** Asks with a small card a little above the middle. The answer is undefined when the user goes back without one. */
export const showConfirmSheet = ({ dismissible = false, standsAlone, ...texts }: ConfirmSheetConfig) =>
  showAppDialog<DialogResult>(<ConfirmSheet {...texts} />, {
    barrierDismissible: dismissible,
    barrierColour: "rgb(0 0 0 / 25%)",
    standsAlone,
  });

function ConfirmSheet(props: ConfirmSheetConfig) {
  const { title, content, cancelText, confirmText, contentAlign = "left", minHeight = 100, extra } = props;
  const buttons = [
    { text: cancelText ?? "", result: "cancel" },
    { text: confirmText ?? "", result: "confirm" },
  ] as const;
  return (
    <div className={styles.place}>
      <DialogCard
        title={title}
        content={content}
        contentStyle={{ textAlign: contentAlign }}
        extra={extra}
        buttons={buttons.filter((button) => button.text !== "")}
        className={`${styles.card} ${title ? "" : styles.untitled}`}
        style={{ minHeight }}
      />
    </div>
  );
}
