import { AppImage } from "../../../ui/images/app_image.tsx";
import styles from "./schedule_bars.module.css";

const arrow = (name: string) => <AppImage src={`assets/images/common/arrow/${name}.png`} width={10} />;

interface ScheduleRoundHeaderProps {
  title: string;
  /** Without both there is nothing to choose from. */
  onPrevious?: () => void;
  onNext?: () => void;
  onTitleTap: () => void;
}

/** Stands above a round: leads to the ones beside it, or to any by its title. */
export function ScheduleRoundHeader({ title, onPrevious, onNext, onTitleTap }: ScheduleRoundHeaderProps) {
  const hasChoice = onPrevious !== undefined || onNext !== undefined;
  return (
    <div className={styles.bar}>
      {onPrevious && (
        <button type="button" className={styles.previous} onClick={onPrevious}>
          {arrow("data_arrow_left")}上一轮
        </button>
      )}
      <button type="button" className={styles.title} disabled={!hasChoice} onClick={onTitleTap}>
        {title}
        {hasChoice && arrow("data_arrow_down")}
      </button>
      {onNext && (
        <button type="button" className={styles.next} onClick={onNext}>
          下一轮{arrow("data_arrow_right")}
        </button>
      )}
    </div>
  );
}

/** Names the part of the schedule in view; a tap lets the user choose another. */
export const ScheduleGroupBar = ({ label, onTap }: { label: string; onTap: () => void }) => (
  <div className={styles.bar}>
    <button type="button" className={styles.title} onClick={onTap}>
      {label}
      {arrow("data_arrow_down")}
    </button>
  </div>
);
