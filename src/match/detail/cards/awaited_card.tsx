import type { ReactNode } from "react";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { DrawnInTurn } from "../../../ui/page_states/drawn_in_turn.tsx";
import type { Loaded } from "../../../ui/page_states/loaded.ts";
import styles from "./awaited_card.module.css";

interface AwaitedCardProps {
  of: Loaded<unknown>;
  /** What the card mostly has, in points. */
  height: number;
  /** The card or cards, or nothing when there is nothing to show. */
  children: ReactNode;
}

/**
 * Holds the place of a card until its own request has been answered: nothing that one reads moves when it comes. One that
 * got lost can be asked for again.
 */
export function AwaitedCard({ of: loaded, height, children }: AwaitedCardProps) {
  if (loaded.state === "loading")
    return (
      <div className={styles.place} style={{ height }} role="status" aria-label="加载中">
        <AppImage src="assets/images/common/loading_a.gif" width={40} />
      </div>
    );
  if (loaded.state === "failure")
    return (
      <button type="button" className={styles.lost} onClick={() => loaded.startOver()}>
        加载失败，点击重试
      </button>
    );
  return <DrawnInTurn>{children}</DrawnInTurn>;
}
