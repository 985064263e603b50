import { clockDigits } from "../../ui/format/clock_digits.ts";
import { useSecondsUntil } from "../../ui/use_seconds_until.ts";
import styles from "./bag_countdown_digits.module.css";

/** Minutes and seconds, each with at least two digits. */
export function minutesAndSeconds(seconds: number): [minutes: string, seconds: string] {
  const [hours, minutes, rest] = clockDigits(seconds);
  return [String(Number(hours) * 60 + Number(minutes)).padStart(2, "0"), rest];
}

/** What is left until a moment of `steadyNow`. */
export function BagCountdownDigits({ until }: { until: number }) {
  const [minutes, seconds] = minutesAndSeconds(useSecondsUntil(until));
  return (
    <span className={styles.digits} role="timer">
      {[...minutes].map((digit, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a digit is known by its place
        <b key={place}>{digit}</b>
      ))}
      :<b>{seconds[0]}</b>
      <b>{seconds[1]}</b>
    </span>
  );
}
