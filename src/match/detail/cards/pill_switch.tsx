/*
 * Draws one button per option and keeps no choice of its own: a press hands the option's value to
 * onChange, and the marking moves once the parent passes that value back. The values serve as
 * React keys, so they must differ.
 */
import styles from "./pill_switch.module.css";

interface PillSwitchProps<T extends string> {
  options: readonly { value: T; label: string }[];
  value: T;
  onChange: (value: T) => void;
}

/** Two or three short words of which one holds. */
export const PillSwitch = <T extends string>({ options, value, onChange }: PillSwitchProps<T>) => (
  <div className={styles.pill} role="tablist">
    {options.map((option) => (
      <button
        key={option.value}
        type="button"
        role="tab"
        aria-selected={option.value === value}
        onClick={() => onChange(option.value)}
      >
        {option.label}
      </button>
    ))}
  </div>
);
