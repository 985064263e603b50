import type { ReactNode } from "react";
import { LiveSubTabButton } from "../../../ui/tabs/segment_tab_button.tsx";
import styles from "./segmented_card.module.css";

interface SegmentedCardProps {
  titles: readonly string[];
  selected: number;
  onSelect: (index: number) => void;
  /** What belongs to the selected title. */
  children: ReactNode;
}

/** A card with tabs at its upper edge, as wide as the card together. */
export const SegmentedCard = ({ titles, selected, onSelect, children }: SegmentedCardProps) => (
  <section className={styles.card}>
    <div className={styles.segments} role="tablist">
      {titles.map((title, index) => (
        <LiveSubTabButton
          // biome-ignore lint/suspicious/noArrayIndexKey: two titles may be the same, and they never move
          key={index}
          title={title}
          selected={index === selected}
          width={359 / titles.length}
          onTap={() => onSelect(index)}
        />
      ))}
    </div>
    {children}
  </section>
);
