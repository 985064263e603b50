const gap = 0.01;
const width = 6;
const size = 50;
const centre = size / 2;

interface PercentRingViewProps {
  /** From 0 to 1. */
  home: number;
  guest: number;
}

/** The shares of two sides in a ring: home in red on the left, the guest in blue on the right. */
export const PercentRingView = ({ home, guest }: PercentRingViewProps) => (
  <svg width={size} height={size} viewBox={`0 0 ${size} ${size}`} overflow="visible" aria-hidden="true">
    <PercentArcPainter share={home} middle={0.5} colour="var(--brand)" />
    <PercentArcPainter share={guest} middle={0} colour="var(--blue)" />
  </svg>
);

interface PercentArcPainterProps {
  share: number;
  /** Where its middle stands, as a part of the way round that begins on the right. */
  middle: number;
  colour: string;
}

function PercentArcPainter({ share, middle, colour }: PercentArcPainterProps) {
  const length = share - 2 * gap;
  if (length <= 0) return null;
  return (
    <circle
      cx={centre}
      cy={centre}
      r={centre}
      pathLength={1}
      fill="none"
      stroke={colour}
      strokeWidth={width}
      strokeDasharray={`${length} 1`}
      transform={`rotate(${(middle - length / 2) * 360} ${centre} ${centre})`}
    />
  );
}
