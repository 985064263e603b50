import { Fragment, type ReactNode } from "react";
import { type Disposable, disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import styles from "./floating_layer.module.css";
import { ToastView } from "./toast_view.tsx";

interface Entry {
  key: number;
  content: ReactNode;
}

const changes = new Emitter();
let entries: readonly Entry[] = [];
let count = 0;

/**
 * Keeps `content` above all pages and dialogs until the answer is disposed. It places itself and takes only its own taps.
 */
export function showFloating(content: ReactNode): Disposable {
  const entry = { key: ++count, content };
  setEntries([...entries, entry]);
  return disposable(() => setEntries(entries.filter((other) => other !== entry)));
}

function setEntries(next: readonly Entry[]): void {
  entries = next;
  changes.emit();
}

/** Stands once in the app, above the page stack. */
export function FloatingLayer() {
  const shown = useEmitter(changes, () => entries);
  return (
    <div className={styles.layer}>
      {shown.map(({ key, content }) => (
        <Fragment key={key}>{content}</Fragment>
      ))}
      <ToastView />
    </div>
  );
}
