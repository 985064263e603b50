import styles from "./running_minute.module.css";

/** The minute of a running match; its mark blinks. */
export const RunningMinute = ({ minute }: { minute: string }) => (
  <>
    {minute}
    <span className={styles.mark}>′</span>
  </>
);
