import { AppImage } from "../../../ui/images/app_image.tsx";
import { eventIconAsset, eventKindName } from "../event_kinds.ts";
import type { MatchMajorEventModel } from "../match_models.ts";
import styles from "./football_row_events.module.css";

interface FootballRowEventsProps {
  events: readonly MatchMajorEventModel[];
  side: "home" | "guest";
}

/** The goals, cards and the like of one side; the icons stand next to the middle of the row. */
export const FootballRowEvents = ({ events, side }: FootballRowEventsProps) => (
  <span className={styles[side]}>
    {events.map(({ kind, time, name }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: two events may read the same
      <span key={index} className={styles.event}>
        <EventIcon kind={kind} />
        <span>{time}′</span>
        <span className={styles.name}>{name}</span>
      </span>
    ))}
  </span>
);

function EventIcon({ kind }: { kind: number }) {
  const icon = eventIconAsset(kind);
  if (icon === "") return <span className={styles.unknown} />;
  return <AppImage src={icon} width={10} alt={eventKindName(kind)} />;
}
