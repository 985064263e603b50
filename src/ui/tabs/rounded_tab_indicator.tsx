interface RoundedTabIndicatorProps {
  radius?: number;
  width?: number;
  thickness?: number;
  colour?: string;
}

/** The short line under the selected tab. */
export const RoundedTabIndicator = ({
  radius = 3.5,
  width = 16,
  thickness = 4,
  colour = "var(--brand)",
}: RoundedTabIndicatorProps) => (
  <div style={{ width, height: thickness, borderRadius: radius, background: colour }} />
);
