import { useSyncExternalStore } from "react";
import { Toasts } from "../../kit/toast.ts";
import styles from "./notice_box.module.css";

const subscribe = (redraw: () => void) => {
  const listener = Toasts.changes.on(redraw);
  return () => listener.dispose();
};

/** Draws what `showToastMessage` says. */
export function ToastView() {
  const toast = useSyncExternalStore(subscribe, () => Toasts.current);
  return (
    <div role="status">
      {toast && <div className={`${styles.box} ${styles[toast.position]}`}>{toast.text}</div>}
    </div>
  );
}
