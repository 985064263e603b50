import { type OverlayOptions, showAppDialog } from "../overlay/app_overlays.tsx";
import styles from "./app_dialog.module.css";
import { DialogCard, type DialogResult } from "./dialog_card.tsx";

/** One button; two side by side; or three above one another, the first two to choose from. */
export type AppDialogType = "notice" | "alert" | "select";

export interface AlertDialogSpec {
  /** Says whose texts they are, when they aren't the app's own. */
  note?: string;
  title?: string;
  content: string;
  confirmText?: string;
  cancelText?: string;
}

interface AppDialogProps extends AlertDialogSpec {
  type: AppDialogType;
  /** The texts of the two choices of a "select" dialog. */
  selections?: readonly [string, string];
}

/** Asks with two buttons. The answer is undefined when the user goes back without one. */
export const showAlertDialog = (spec: AlertDialogSpec, options?: OverlayOptions) =>
  showAppDialog<DialogResult>(<AppDialog type="alert" {...spec} />, options);

/** The app's standard dialog, closed with a `DialogResult`. */
export function AppDialog(props: AppDialogProps) {
  const {
    type,
    note,
    title,
    content,
    confirmText = "确定",
    cancelText = "取消",
    selections = ["", ""],
  } = props;
  const cancel = { text: cancelText, result: "cancel" } as const;
  const confirm = { text: confirmText, result: "confirm" } as const;
  const buttons = {
    notice: [confirm],
    alert: [cancel, confirm],
    select: [
      { text: selections[0], result: "selectFirst" },
      { text: selections[1], result: "selectSecond" },
      cancel,
    ],
  } as const;
  return (
    <DialogCard
      note={note}
      title={title}
      content={content}
      buttons={buttons[type]}
      stacked={type === "select"}
      className={styles.dialog}
    />
  );
}
