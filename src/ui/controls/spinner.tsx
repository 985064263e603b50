import styles from "./spinner.module.css";

interface SpinnerProps {
  size?: number;
  /** Of the line. */
  thickness?: number;
}

/** A ring that turns on a dark ground while something is under way. */
export const Spinner = ({ size = 20, thickness = 2 }: SpinnerProps) => (
  <span className={styles.spinner} style={{ width: size, height: size, borderWidth: thickness }} />
);
