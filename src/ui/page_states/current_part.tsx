import { type ReactNode, useState } from "react";
import { KeptCurrent, type KeptCurrentOptions } from "../kept_current.ts";
import { useKeptCurrent } from "../use_kept_current.ts";
import styles from "./current_part.module.css";
import type { Loaded } from "./loaded.ts";
import { OutdatedNotice } from "./outdated_notice.tsx";

/** A `Loaded` or a `LoadedPages`. */
type Part = Pick<Loaded<unknown>, "reload"> & Partial<Pick<Loaded<unknown>, "data" | "failures">>;

interface CurrentPartProps extends KeptCurrentOptions {
  /** What it shows. */
  of: readonly Part[];
  children: ReactNode;
}

/** A part of a page that keeps itself current while the user sees it, and says when it can't. */
export function CurrentPart({ of: loaded, isLive = true, freshMs, children }: CurrentPartProps) {
  const [current] = useState(
    () => new KeptCurrent(() => Promise.all(loaded.map((part) => part.reload())), { isLive, freshMs }),
  );
  const failures = loaded.map(({ data, failures = 0 }) => (data === null ? 0 : failures));
  return (
    <div ref={useKeptCurrent(current)} className={styles.part}>
      {isLive && <OutdatedNotice failures={Math.max(...failures)} />}
      {children}
    </div>
  );
}
