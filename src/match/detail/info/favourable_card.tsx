/*
 * Shows the editors' points on a match in three tabs: left team, neutral, right team. The selected
 * index lives in MatchInfoItemListView and picks both the marked title and the lines below it. A
 * tab without lines shows the small empty view instead.
 */
import { useState } from "react";
import { PageEmptyView } from "../../../ui/page_states/state_views.tsx";
import { SegmentedCard } from "../cards/card.tsx";
import { BulletList } from "./bullet_list.tsx";
import styles from "./favourable_card.module.css";
import type { TeamInfo } from "./team_info.ts";

interface MatchInfoItemListViewProps {
  teams: readonly [TeamInfo, TeamInfo];
  neutral: readonly string[];
}

/** What speaks for and against each team, and what speaks for neither. */
export function MatchInfoItemListView({ teams: [left, right], neutral }: MatchInfoItemListViewProps) {
  const [segment, setSegment] = useState(0);
  // Must keep the order of the titles below: 0 is the left team, 1 the neutral tab, 2 the right
  // team. The null in the middle is what sends index 1 to the neutral lines.
  const team = [left, null, right][segment];
  return (
    <SegmentedCard
      titles={[left.side.name, "中立", right.side.name]}
      selected={segment}
      onSelect={setSegment}
    >
      <div className={styles.content}>
        {team ? (
          <>
            <Section title="有利情报" lines={team.favourable} colour="var(--brand)" />
            <Section title="不利情报" lines={team.unfavourable} colour="var(--blue)" />
            {team.favourable.length + team.unfavourable.length === 0 && <Nothing />}
          </>
        ) : neutral.length > 0 ? (
          <div className={styles.neutral}>
            <BulletList lines={neutral} colour="var(--text_hint)" />
          </div>
        ) : (
          <Nothing />
        )}
      </div>
    </SegmentedCard>
  );
}

/**
 * Gives false for an empty list, which React draws as nothing, so the heading goes along with its
 * lines.
 */
const Section = ({ title, lines, colour }: { title: string; lines: readonly string[]; colour: string }) =>
  lines.length > 0 && (
    <section>
      <h3 style={{ color: colour }}>{title}</h3>
      <BulletList lines={lines} colour={colour} />
    </section>
  );

const Nothing = () => (
  <div className={styles.nothing}>
    <PageEmptyView compact imageSize={100} />
  </div>
);
