import { Fragment, type ReactNode, useEffect, useReducer } from "react";
import { type Disposable, disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import styles from "./floating_layer.module.css";
import { ToastView } from "./toast_view.tsx";

const entries = new Map<number, ReactNode>();
const changes = new Emitter();
let count = 0;

/** Keeps `content` above all pages and dialogs until the answer is disposed. It places itself and takes only its own taps. */
export function showFloating(content: ReactNode): Disposable {
  const key = ++count;
  entries.set(key, content);
  changes.emit();
  return disposable(() => {
    entries.delete(key);
    changes.emit();
  });
}

/** Stands once in the app, above the page stack. */
export function FloatingLayer() {
  const [, redraw] = useReducer((version: number) => version + 1, 0);
  useEffect(() => {
    const listener = changes.on(redraw);
    redraw();
    return () => listener.dispose();
  }, []);
  return (
    <div className={styles.layer}>
      {[...entries].map(([key, content]) => (
        <Fragment key={key}>{content}</Fragment>
      ))}
      <ToastView />
    </div>
  );
}
