/*
 * Two small filter buttons without state of their own: the parent passes the label and reacts to
 * onTap, and a change shows once it passes new values.
 */
import { AppImage } from "../../../ui/images/app_image.tsx";
import styles from "./filter_chips.module.css";

interface FilterCheckLabelProps {
  label: string;
  selected: boolean;
  onTap: () => void;
}

/**
 * The label stays the same when chosen, so aria-pressed is what tells a screen reader the state.
 */
export const FilterCheckLabel = ({ label, selected, onTap }: FilterCheckLabelProps) => (
  <button type="button" aria-pressed={selected} className={styles.check} onClick={onTap}>
    {label}
  </button>
);

/** The chosen one of several options; a tap offers the others. */
export const CheckOptionChip = ({ label, onTap }: { label: string; onTap: () => void }) => (
  <button type="button" className={styles.option} onClick={onTap}>
    {label}
    <AppImage src="assets/images/common/arrow/arrow_down.png" width={7} />
  </button>
);
