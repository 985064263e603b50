import { useBusy } from "../../kit/use_busy.ts";
import styles from "./outlined_button.module.css";

interface OutlinedButtonProps {
  /** Such as "关注", and "已关注" once it is done. */
  label: string;
  isDone: boolean;
  /** What it is about, for those who can't see the row around it. */
  subject: string;
  onTap: () => Promise<unknown>;
  small?: boolean;
}

/** Follows or binds what stands beside it, and tells whether that has been done. */
export function OutlinedButton({ label, isDone, subject, onTap, small }: OutlinedButtonProps) {
  const [isBusy, run] = useBusy();
  return (
    <button
      type="button"
      className={styles.button}
      aria-label={`${label}${subject}`}
      data-done={isDone}
      data-small={small}
      disabled={isBusy}
      onClick={() => run(onTap)}
    >
      {label}
    </button>
  );
}
