import {
  DateTextFormatter,
  formatCountdownUntil,
  formatDateTodayTomorrow,
  formatDateWithToday,
  formatDayLabel,
  formatMatchTimeLabel,
  formatRelativeTime,
} from "../format/date_text.ts";
import { formatCountWan, formatDecimal2 } from "../format/numbers.ts";
import { useCountdown } from "../use_countdown.ts";
import styles from "./formats_section.module.css";

const hourMs = 3_600_000;
const fromNow = (hours: number) =>
  DateTextFormatter.format(new Date(Date.now() + hours * hourMs), "yyyy-MM-dd HH:mm:ss");
const moments = [-24 * 400, -24 * 9, -24 * 3, -5, -0.2, 1, 24, 24 * 4].map(fromNow);
const inTwoHours = fromNow(2);

const dateFormats = {
  formatRelativeTime,
  formatDayLabel,
  formatDateTodayTomorrow,
  formatMatchTimeLabel,
  formatDateWithToday: (text: string) => formatDateWithToday(text, "yyyy-MM-dd", { today: true }),
  formatCountdownUntil: (text: string) => formatCountdownUntil(text).text,
};

/** How dates, counts and amounts are written. */
export function FormatsSection() {
  const countdown = useCountdown(inTwoHours);
  return (
    <>
      {Object.entries(dateFormats).map(([name, format]) => (
        <div key={name} className={styles.row}>
          <b>{name}</b>
          {moments.map((moment) => (
            <span key={moment}>{format(moment) || "（空）"}</span>
          ))}
        </div>
      ))}
      <div className={styles.row}>
        <b>formatCountWan</b>
        {[9999, 10_000, 12_345, "1000000", "x"].map((count) => (
          <span key={count}>{formatCountWan(count)}</span>
        ))}
      </div>
      <div className={styles.row}>
        <b>formatDecimal2</b>
        {[12.5, 12.499, 3].map((amount) => (
          <span key={amount}>{formatDecimal2(amount)}</span>
        ))}
      </div>
      <div className={styles.row}>
        <b>useCountdown</b>
        <span>{countdown}</span>
      </div>
    </>
  );
}
