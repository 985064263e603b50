import type { ReactNode } from "react";
import { type Disposable, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Spinner } from "../controls/spinner.tsx";
import { showFloating } from "./floating_layer.tsx";
import styles from "./notice_box.module.css";

export interface LoadingOverlayOptions {
  status?: string;
  /** Takes the place of the spinner. */
  indicator?: ReactNode;
  /** A colour, or "transparent": lies over the app, which takes no touch until the work has ended. */
  mask?: string;
}

const shown = new MutableDisposable();

/**
 * Shows that something is under way, over everything; without a `mask` the page below stays usable. Only one is ever
 * visible.
 */
export function showLoadingOverlay({ status, indicator, mask }: LoadingOverlayOptions = {}): Disposable {
  const box = (
    <div className={`${styles.box} ${styles.loading} ${styles.centre}`} role="status">
      {indicator ?? <Spinner size={32} thickness={3} />}
      {status || <span className={styles.unseen}>加载中</span>}
    </div>
  );
  const layer = mask && (
    <div className={styles.mask} style={{ background: mask }}>
      {box}
    </div>
  );
  return shown.hold(showFloating(layer || box));
}

export const dismissLoadingOverlay = (): void => shown.clear();

const momentMs = 300;

/** What the user waits for, and how it is taken back when he no longer does. */
const waits = new Map<Disposable, (() => void) | undefined>();

/** Shows that something is under way until the answer is disposed; nothing when that is in a moment. */
export function showLoadingSoon(takeBack?: () => void): Disposable {
  let overlay: Disposable | undefined;
  const showing = setTimeout(() => {
    overlay = showLoadingOverlay();
  }, momentMs);
  const wait = disposable(() => {
    waits.delete(wait);
    clearTimeout(showing);
    overlay?.dispose(); // and no other, which may have taken its place
  });
  waits.set(wait, takeBack);
  return wait;
}

/** The user waits no longer. False when he didn't. */
export function endWaits(): boolean {
  const hasWaited = waits.size > 0;
  for (const [wait, takeBack] of waits) {
    wait.dispose();
    takeBack?.();
  }
  return hasWaited;
}

/**
 * Shows that `work` is under way, also when the user has left the page that began it. Who goes back on the first page waits no
 * longer: `takeBack` undoes what he had asked for.
 */
export function showLoadingWhile<T>(work: Promise<T>, takeBack?: () => void): Promise<T> {
  const loading = showLoadingSoon(takeBack);
  return work.finally(() => loading.dispose());
}
