import type { ReactNode } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import styles from "./gallery.module.css";

interface SampleProps {
  /** The component, as it is called in the code. */
  name: string;
  /** What is special about this one. */
  note?: string;
  /** Of pieces that fill the room they are given. */
  height?: number;
  children: ReactNode;
}

/** One piece in one of its states. */
export const Sample = ({ name, note, height, children }: SampleProps) => (
  <figure className={styles.sample}>
    <figcaption>
      <code>{name}</code>
      {note && <span>{note}</span>}
    </figcaption>
    <div className={height === undefined ? styles.stage : styles.screen} style={{ height }}>
      {children}
    </div>
  </figure>
);

/** A piece that needs a page of its own. */
export const PageSample = ({ name, note, page }: { name: string; note: string; page: ReactNode }) => (
  <button
    type="button"
    className={styles.opener}
    onClick={() => AppRouter.stack.push({ name: `/test/${name}`, kind: "page", render: () => page })}
  >
    <code>{name}</code>
    <span>{note}</span>
  </button>
);
