/*
 * Turns the two time strings into one span and shows it with the title, marked by a living icon
 * with a text for screen readers while on air, and by a grey one without otherwise.
 */
import { formatTimeSpan } from "../format/date_text.ts";
import { AppImage } from "../images/app_image.tsx";
import { LivingIcon } from "../images/living_icon.tsx";
import styles from "./text.module.css";

interface LiveTimeLineProps {
  title: string;
  startTime: string;
  endTime: string;
  isOnAir: boolean;
}

/** An announced broadcast, with the time from its beginning to its end. */
export function LiveTimeLine({ title, startTime, endTime, isOnAir }: LiveTimeLineProps) {
  // An empty span drops icon and label too, so the title stands alone even on air.
  const times = formatTimeSpan(startTime, endTime);
  return (
    <div className={styles.broadcast}>
      <span>{title}</span>
      {times !== "" && (
        <small>
          {isOnAir ? (
            <LivingIcon src="assets/images/common/live_gif.gif" width={12} alt="直播中" />
          ) : (
            <AppImage src="assets/images/live/grey_live_gif.png" width={12} />
          )}
          直播时间{"  "}
          {times}
        </small>
      )}
    </div>
  );
}
