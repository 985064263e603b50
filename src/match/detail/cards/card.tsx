import type { ComponentProps, ReactNode } from "react";
import { SegmentTabs } from "../../../ui/tabs/segment_tabs.tsx";
import type { SideFacts } from "../match_facts.ts";
import styles from "./card.module.css";
import { TeamsRow } from "./teams_row.tsx";

interface TitledCardProps {
  title: string;
  /** At the end of the title's line. */
  action?: ReactNode;
  /** Named below the title, for what is told of them side by side. */
  sides?: readonly [SideFacts, SideFacts];
  children: ReactNode;
}

export const TitledCard = ({ title, action, sides, children }: TitledCardProps) => (
  <section className={styles.card}>
    <header>
      <h2>{title}</h2>
      {action}
    </header>
    {sides && <TeamsRow sides={sides} />}
    {children}
  </section>
);

interface SegmentedCardProps extends ComponentProps<typeof SegmentTabs> {
  children: ReactNode;
}

/** A card with tabs at its upper edge. What it holds stands on a panel, into which the chosen tab grows. */
export const SegmentedCard = ({ children, ...tabs }: SegmentedCardProps) => (
  <section className={`${styles.card} ${styles.segmented}`}>
    <SegmentTabs {...tabs} />
    <div className={styles.panel}>{children}</div>
  </section>
);
