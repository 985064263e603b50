/**
 * Draws a white shape, symmetrical about x = 0, whose outline slopes from `topWidth` at its upper
 * edge to `bottomWidth` at `height`.
 */
interface TabShapePainterProps {
  topWidth: number;
  bottomWidth: number;
  height: number;
  cornerRadius: number;
}

/** A white tab that grows wider towards the page below it. */
export function TabShapePainter({ topWidth, bottomWidth, height, cornerRadius }: TabShapePainterProps) {
  const slope = Math.abs(bottomWidth - topWidth) / 2;
  // At most half the shorter of height and slope: widths 100 and 118, height 34 and radius 10 give
  // a slope of 9 and an `r` of 4.5.
  const r = Math.max(0, Math.min(cornerRadius, Math.min(height, slope) / 2));
  const top = topWidth / 2;
  const bottom = bottomWidth / 2;
  const width = Math.max(topWidth, bottomWidth);
  const outline = [
    `M${r - top} 0H${top - r}`,
    `A${r} ${r} 0 0 1 ${top} ${r}`,
    `L${bottom} ${height}`,
    `A${r} ${r} 0 0 1 ${bottom - r} ${height}`,
    `H${-bottom}L${-top} ${r}`,
    `A${r} ${r} 0 0 1 ${r - top} 0Z`,
  ];
  return (
    <svg width={width} height={height} viewBox={`${-width / 2} 0 ${width} ${height}`} aria-hidden="true">
      <path d={outline.join("")} fill="#fff" />
    </svg>
  );
}
