/*
 * Shows the events of a football match as a timeline with a legend below. The loaded events are
 * turned into rows on each render, and the switch for goals only filters these rows, so toggling
 * it loads nothing. A row sets the home entries, the time and the guests' entries side by side,
 * and both sides are drawn by the same component.
 */
import { useState } from "react";
import { CustomSwitch } from "../../../ui/controls/switch.tsx";
import type { Loaded } from "../../../ui/page_states/loaded.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { eventKindName } from "../../list/event_kinds.ts";
import { EventIcon } from "./event_icon.tsx";
import styles from "./event_timeline.module.css";
import type { FootballEventModel } from "./football_live_models.ts";
import { NothingYet } from "./nothing_yet.tsx";
import {
  type EventTimelineEntryModel,
  type EventTimelineRowModel,
  goalRowsOf,
  isPeriodMark,
  timelineRowsOf,
} from "./timeline_rows.ts";

/**
 * The order here is the order on screen; 1101 and 1102 are cameOn and wentOff, the two halves of a
 * substitution.
 */
const legend = [1, 7, 13, 8, 21, 2, 3, 9, 14, 1101, 1102, 48, 5];

/** What has happened, minute by minute: the home team's on the left, the guests' on the right. */
export function FootballEventTimelineView({ events }: { events: Loaded<FootballEventModel[]> }) {
  const [onlyGoals, setOnlyGoals] = useState(false);
  // Without data the list is simply empty; what shows in its place is up to the state given to
  // PageStateView.
  const rows = timelineRowsOf(events.data ?? []);
  return (
    <PageStateView state={events.state} emptyView={<NothingYet />} onRetry={() => events.startOver()}>
      <div className={styles.card}>
        <div className={styles.header}>
          开始
          <span>只看进球</span>
          <CustomSwitch label="只看进球" value={onlyGoals} onChanged={setOnlyGoals} />
        </div>
        <ol className={styles.rows}>
          {(onlyGoals ? goalRowsOf(rows) : rows).map((row, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two periods may end with the same score
            <TimelineRow key={index} row={row} />
          ))}
        </ol>
        <ul className={styles.legend}>
          {legend.map((kind) => (
            <li key={kind}>
              <EventIcon kind={kind} />
              {eventKindName(kind)}
            </li>
          ))}
        </ul>
      </div>
    </PageStateView>
  );
}

/**
 * A period mark isn't a minute, so only the other rows get the sign: a timeKey of "45+2" reads
 * 45+2′.
 */
const TimelineRow = ({ row }: { row: EventTimelineRowModel }) => (
  <li>
    <Entries entries={row.homeEntries} />
    <span className={styles.time}>
      {row.timeKey}
      {!isPeriodMark(row) && "′"}
    </span>
    <Entries entries={row.guestEntries} />
  </li>
);

/**
 * The outer box is rendered even without entries, so the row still has its three parts.
 */
const Entries = ({ entries }: { entries: EventTimelineEntryModel[] }) => (
  <div className={styles.side}>
    {entries.length > 0 && (
      <div>
        {entries.map(({ kindCode, name }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a player may do the same twice in a minute
          <span key={index}>
            <EventIcon kind={kindCode} />
            {name}
          </span>
        ))}
      </div>
    )}
  </div>
);
