interface RoundedTabIndicatorProps {
  width?: number;
  thickness?: number;
  colour?: string;
}

/** The short line under the selected tab. */
export const RoundedTabIndicator = ({
  width = 16,
  thickness = 4,
  colour = "var(--brand)",
}: RoundedTabIndicatorProps) => (
  <div style={{ width, height: thickness, borderRadius: thickness / 2, background: colour }} />
);
