/** The sizes of a tie in its row, in points. */
export interface NodeMetrics {
  width: number;
  height: number;
  /** Each holds a logo above a name. */
  teamColumnWidth: number;
  scoreColumnWidth: number;
  logoWidth: number;
  logoHeight: number;
  logoNameGap: number;
  nameFontSize: number;
  /** Longer names are cut. */
  nameMaxChars: number;
  namePadding: number;
  mainScoreFontSize: number;
  extraScoreFontSize: number;
  /** The middles of the columns of the home and the guest team, from the left edge. */
  anchorA: number;
  anchorB: number;
}

/** What a row looks like on a wide phone: from the earliest round on; the last stands for all later ones. */
const rowStyles = [
  { width: 86, score: 20, logo: [24, 17], name: 8, main: 11, extra: 7, gap: 3, padding: 0.5, height: 52 },
  { width: 112, score: 32, logo: [30, 21], name: 10, main: 13, extra: 8, gap: 4, padding: 1, height: 58 },
  { width: 108, score: 34, logo: [36, 25], name: 11, main: 15, extra: 9, gap: 5, padding: 1, height: 64 },
  { width: 126, score: 40, logo: [40, 28], name: 12, main: 16, extra: 9, gap: 5, padding: 1, height: 68 },
] as const;

/** The phone that the sizes were drawn for. */
const designWidth = 390;

/** The sizes of each row, so that it fills the width and its ties lie below those of the row before. */
export function rowMetrics(counts: readonly number[], width: number): NodeMetrics[] {
  const scale = clamp(width / designWidth, 0.78, 1);
  const rows: NodeMetrics[] = [];
  counts.forEach((count, row) => {
    const style = rowStyles[Math.min(row, 3)]!;
    const before = rows[row - 1];
    let nodeWidth = (width - (count - 1) * 2) / count;
    if (before) {
      const gap = counts[row - 1]! > 1 ? rowGaps(counts[row - 1]!, before.width, width) : 0;
      nodeWidth = Math.min(nodeWidth, Math.max(42, (before.width + gap) * 2 - style.score));
    }
    if (row >= 3) nodeWidth = Math.min(nodeWidth, style.width);

    const tight = clamp(nodeWidth / style.width, 0.72, 1);
    const mixed = row === 0 ? tight : Math.min(tight, 0.72 * tight + 0.28 * scale);
    const logoScale = row === 0 ? Math.max(0.72, 0.9 * mixed + 0.1 * scale) : mixed;
    const textScale = row === 0 ? Math.max(0.76, 0.86 * mixed + 0.14 * scale) : mixed;
    const scoreColumnWidth = style.score * tight;
    const teamColumnWidth = Math.max(16, (nodeWidth - scoreColumnWidth) / 2);
    const inset = row === 0 ? Math.min(3, 0.12 * teamColumnWidth) : 0;
    const logoWidth = Math.min(teamColumnWidth, style.logo[0] * logoScale);
    // A smaller row loses less of its height than of its width.
    const firmness = [0.92, 0.95, 0.96, 0.97][Math.min(row, 3)]!;
    rows.push({
      width: nodeWidth,
      height: style.height * (firmness + (1 - firmness) * textScale),
      teamColumnWidth,
      scoreColumnWidth,
      logoWidth,
      logoHeight: (logoWidth * style.logo[1]) / style.logo[0],
      logoNameGap: style.gap * (0.86 + 0.14 * textScale),
      nameFontSize: style.name * textScale,
      nameMaxChars: nameMaxChars(row, scale),
      namePadding: style.padding,
      mainScoreFontSize: style.main * tight,
      extraScoreFontSize: style.extra * tight,
      anchorA: teamColumnWidth / 2 + inset,
      anchorB: nodeWidth - teamColumnWidth / 2 - inset,
    });
  });
  return rows;
}

function nameMaxChars(row: number, scale: number): number {
  if (row === 0) return 5; // on two lines
  if (row === 1) return scale < 0.9 ? 7 : 8;
  if (row === 2) return scale < 0.88 ? 9 : 10;
  return scale < 0.85 ? 10 : 12;
}

/** The gap between the ties of a row that has several. */
export function rowGaps(count: number, nodeWidth: number, width: number): number {
  const scale = clamp(width / designWidth, 0.74, 1);
  return clamp((width - count * nodeWidth) / (count - 1), 2 * scale, 16 * scale);
}

export function finalMetrics(available: number): NodeMetrics {
  const width = Math.min(available, Math.max(156, 0.72 * available));
  const scoreColumnWidth = Math.min(42, 0.18 * width);
  const teamColumnWidth = Math.max(16, (width - scoreColumnWidth) / 2);
  const logoWidth = Math.min(teamColumnWidth, 46);
  return {
    ...{ width, height: 74, teamColumnWidth, scoreColumnWidth },
    ...{ logoWidth, logoHeight: (logoWidth * 32) / 46, logoNameGap: 5 },
    ...{ nameFontSize: 12, nameMaxChars: 16, namePadding: 1 },
    ...{ mainScoreFontSize: 17, extraScoreFontSize: 9 },
    anchorA: teamColumnWidth / 2,
    anchorB: width - teamColumnWidth / 2,
  };
}

export const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));
