import { useState } from "react";
import styles from "./switch.module.css";

interface CustomSwitchProps {
  value: boolean;
  onChanged: (value: boolean) => void;
  /** For screen readers: what is switched on and off. */
  label: string;
}

/** Follows a tap at once, and its owner whenever that draws it anew: a change that is refused flips back. */
export function CustomSwitch(props: CustomSwitchProps) {
  const [shown, setShown] = useState({ props, value: props.value });
  const value = shown.props === props ? shown.value : props.value;
  const toggle = () => {
    setShown({ props, value: !value });
    props.onChanged(!value);
  };
  return (
    <button
      type="button"
      role="switch"
      aria-checked={value}
      aria-label={props.label}
      className={styles.track}
      onClick={toggle}
    >
      <span className={styles.knob} />
    </button>
  );
}
