import { Toasts } from "../../kit/toast.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import styles from "./notice_box.module.css";

/** Draws what `showToastMessage` says. */
export function ToastView() {
  const toast = useEmitter(Toasts.changes, () => Toasts.current);
  return (
    <div role="status">
      {toast && (
        <div className={`${styles.box} ${styles[toast.position]}`}>
          {toast.title && <strong>{toast.title}</strong>}
          {toast.text}
        </div>
      )}
    </div>
  );
}
