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
  axis?: "horizontal" | "vertical";
  thickness?: number;
  dash?: number;
  gap: number;
  colour: string;
}

/** A dashed line as long as its place. */
export function DashedLinePainter({
  axis = "horizontal",
  thickness = 1,
  dash = 5,
  gap,
  colour,
}: DashedLinePainterProps) {
  const isHorizontal = axis === "horizontal";
  const direction = isHorizontal ? "to right" : "to bottom";
  // A browser draws a border also where it is thinner than the screen's pixels or lies between them.
  const border = `${thickness}px solid transparent`;
  return (
    <div
      aria-hidden="true"
      style={{
        flex: "none",
        ...(isHorizontal ? { width: "100%", borderTop: border } : { height: "100%", borderLeft: border }),
        background: `repeating-linear-gradient(${direction}, ${colour} 0 ${dash}px, transparent 0 ${dash + gap}px) border-box`,
      }}
    />
  );
}
