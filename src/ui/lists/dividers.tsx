import styles from "./dividers.module.css";

/** Between the rows of a list. */
export const RowDivider = () => <hr className={styles.row} />;

/** Between two parts of a card that stand side by side. */
export const ColumnDivider = () => <hr className={styles.column} />;

interface InsetDividerProps {
  thickness: number;
  colour: string;
}

/** Leaves a little room at both ends. */
export const InsetDivider = ({ thickness, colour }: InsetDividerProps) => (
  <hr className={styles.inset} style={{ height: thickness, background: colour }} />
);

interface DashedLinePainterProps {
  thickness?: number;
  gap: number;
  colour: string;
}

/** A dashed line as long as its place. */
export const DashedLinePainter = ({ thickness = 1, gap, colour }: DashedLinePainterProps) => (
  <div
    aria-hidden="true"
    style={{
      flex: "none",
      width: "100%",
      // A browser draws a border also where it is thinner than the screen's pixels or lies between them.
      borderTop: `${thickness}px solid transparent`,
      background: `repeating-linear-gradient(to right, ${colour} 0 5px, transparent 0 ${5 + gap}px) border-box`,
    }}
  />
);
