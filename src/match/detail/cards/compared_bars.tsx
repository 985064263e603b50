import styles from "./compared_bars.module.css";

interface ComparedSide {
  /** Its value as it is shown. */
  text: string;
  /** Its part of both values, from 0 to 1. */
  share: number;
  leads: boolean;
}

interface ComparedBarsProps {
  name: string;
  left: ComparedSide;
  right: ComparedSide;
}

/** A statistic of both teams: the longer bar catches the eye. */
export const ComparedBars = ({ name, left, right }: ComparedBarsProps) => (
  <div className={styles.row}>
    <Value side={left} />
    <div className={styles.left}>
      <Bar side={left} colour="var(--brand)" />
    </div>
    <span className={styles.name}>{name}</span>
    <div className={styles.right}>
      <Bar side={right} colour="var(--blue)" />
    </div>
    <Value side={right} />
  </div>
);

const Value = ({ side: { text, leads } }: { side: ComparedSide }) => (
  <span className={`${styles.value} ${leads ? "" : styles.trailing}`}>{text}</span>
);

const Bar = ({ side: { share, leads }, colour }: { side: ComparedSide; colour: string }) => (
  <i style={{ width: `${share * 100}%`, background: leads ? colour : "#e0e0e0" }} />
);
