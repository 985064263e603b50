import styles from "./countdown_digits.module.css";

/** Hours, minutes and seconds with two digits each; "99", "60" and "60" for 99 hours and more. */
export function formatCountdownDigits(seconds: number): string[] {
  const left = Math.max(0, Math.floor(seconds));
  const hours = Math.floor(left / 3600);
  const parts = hours >= 99 ? [99, 60, 60] : [hours, Math.floor(left / 60) % 60, left % 60];
  return parts.map((part) => String(part).padStart(2, "0"));
}

/** The time left, each part in a box. */
export function CountdownDigits({ seconds }: { seconds: number }) {
  const [hours, minutes, rest] = formatCountdownDigits(seconds);
  return (
    <div className={styles.digits} role="timer">
      <span className={styles.box}>{hours}</span>:<span className={styles.box}>{minutes}</span>:
      <span className={styles.box}>{rest}</span>
    </div>
  );
}
