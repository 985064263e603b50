import styles from "./chip_row.module.css";

interface ChipRowProps {
  labels: readonly string[];
  selected: number;
  onSelect: (index: number) => void;
}

/** The stages of a competition, to choose one. */
export const ChipRow = ({ labels, selected, onSelect }: ChipRowProps) => (
  <div className={styles.chips} role="tablist">
    {labels.map((label, index) => (
      <button
        // biome-ignore lint/suspicious/noArrayIndexKey: two stages may have the same name
        key={index}
        type="button"
        role="tab"
        aria-selected={index === selected}
        className={`${styles.chip} ${index === selected ? styles.selected : ""}`}
        onClick={() => onSelect(index)}
      >
        {label}
      </button>
    ))}
  </div>
);

/** Names the stage to which the tables below belong. */
export const StageHeading = ({ name }: { name: string }) => (
  <div className={styles.chips}>
    <h2 className={`${styles.chip} ${styles.selected}`} style={{ margin: 0 }}>
      {name}
    </h2>
  </div>
);
