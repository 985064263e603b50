import type { ReactNode } from "react";
import type { SideFacts } from "../match_facts.ts";
import styles from "./card.module.css";
import { TeamsRow } from "./teams_row.tsx";

export const Card = ({ children }: { children: ReactNode }) => (
  <section className={styles.card}>{children}</section>
);

interface TitledCardProps {
  title: string;
  /** At the end of the title's line. */
  action?: ReactNode;
  /** Named below the title, for what is told of them side by side. */
  sides?: readonly [SideFacts, SideFacts];
  children: ReactNode;
}

export const TitledCard = ({ title, action, sides, children }: TitledCardProps) => (
  <Card>
    <header>
      <h2>{title}</h2>
      {action}
    </header>
    {sides && <TeamsRow sides={sides} />}
    {children}
  </Card>
);
