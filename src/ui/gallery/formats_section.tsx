/*
 * Shows what the formatters make of a fixed set of moments and numbers, next to a running
 * countdown. The moments are built from the current time when the module loads and are formatted
 * right then, so the texts stay as they are while the countdown goes on.
 */
import { ChinaDate, tryParseDateTime } from "../../core/date_time.ts";
import { parseHexColor } from "../format/colour.ts";
import {
  DateTextFormatter,
  formatCountdownUntil,
  formatDateLabel,
  formatDateTodayTomorrow,
  formatDateWithToday,
  formatDayLabel,
  formatHourMinute,
  formatMatchTimeLabel,
  formatRelativeTime,
} from "../format/date_text.ts";
import { formatCountWan, formatDecimal2 } from "../format/numbers.ts";
import { useCountdown } from "../use_countdown.ts";
import styles from "./formats_section.module.css";
import { Sample } from "./sample.tsx";

const hourMs = 3_600_000;
/**
 * Written in China time, as a text, because the formatters below take texts. Fractions work too:
 * -0.2 is twelve minutes ago.
 */
const fromNow = (hours: number) =>
  DateTextFormatter.format(new ChinaDate(Date.now() + hours * hourMs), "yyyy-MM-dd HH:mm:ss");
const moments = [-24 * 400, -24 * 9, -24 * 3, -5, -0.2, 1, 24, 24 * 4].map(fromNow);
/**
 * Fixed outside the component: computed in each render, the end would move along with the clock
 * and the countdown would stay near two hours.
 */
const inTwoHours = fromNow(2);

/**
 * map also passes the index as a second argument, so a formatter with a second parameter of its
 * own needs an arrow function around it.
 */
const texts: Record<string, string[]> = {
  formatRelativeTime: moments.map(formatRelativeTime),
  formatDayLabel: moments.map(formatDayLabel),
  formatDateTodayTomorrow: moments.map(formatDateTodayTomorrow),
  formatMatchTimeLabel: moments.map(formatMatchTimeLabel),
  formatDateWithToday: moments.map((moment) => formatDateWithToday(moment, "yyyy-MM-dd", { today: true })),
  formatDateLabel: ["", ...moments].map((moment) => formatDateLabel(moment)),
  formatHourMinute: ["", ...moments].map(formatHourMinute),
  "DateTextFormatter.weekdayOrToday": moments.map((moment) =>
    DateTextFormatter.weekdayOrToday(tryParseDateTime(moment)),
  ),
  formatCountdownUntil: moments.map((moment) => formatCountdownUntil(moment).text),
  formatCountWan: [9999, 10_000, 12_345, "1000000"].map(formatCountWan),
  formatDecimal2: [12.5, 12.499, 3].map(formatDecimal2),
  parseHexColor: ["#E03E4E", "#80E03E4E", "red"].map(parseHexColor),
};

export function FormatsSection() {
  const countdown = useCountdown(inTwoHours);
  // Equal results are shown once, which also keeps the keys unique: 12.5 and 12.499 both give
  // "12.5". An empty result gets a visible mark.
  return (
    <>
      <Sample name="useCountdown">{countdown}</Sample>
      {Object.entries(texts).map(([name, values]) => (
        <Sample key={name} name={name}>
          <div className={styles.values}>
            {[...new Set(values)].map((value) => (
              <span key={value}>{value || "（空）"}</span>
            ))}
          </div>
        </Sample>
      ))}
    </>
  );
}
