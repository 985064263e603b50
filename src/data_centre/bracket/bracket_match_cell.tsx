/*
 * Draws one tie of the tree as a button placed at the coordinates its placement gives. The first
 * match supplies the two teams, while the score lines and the winner come from the whole slot.
 * Sizes start from the metrics of the row, are adjusted once for series and large scores, and then
 * go unchanged to the teams and the score lines. Both teams hang on the same anchors, so names and
 * scores share the room between them.
 */
import { AppImage } from "../../ui/images/app_image.tsx";
import { fittingFontSize } from "../../ui/text/text_width.ts";
import { TeamLogo } from "../team_logo.tsx";
import { shortName } from "../team_names.ts";
import type { NodePlacement } from "./bracket_layout.ts";
import styles from "./bracket_match_cell.module.css";
import { type BracketCellModel, cellScores } from "./cell_scores.ts";
import type { NodeMetrics } from "./node_metrics.ts";
import { teamsOf, winnerOfTie } from "./tie_legs.ts";

interface BracketMatchCellViewProps {
  placement: NodePlacement;
  isFinal?: boolean;
  /** Scores are what one looks for first. */
  hasLargeScores?: boolean;
  onTap?: () => void;
}

/** A tie in the tree: two teams, and between them how it stands. */
export function BracketMatchCellView({
  placement,
  isFinal = false,
  hasLargeScores = false,
  onTap,
}: BracketMatchCellViewProps) {
  const { slot, isBestOf, top, row } = placement;
  const [match] = slot.matches;
  // A slot without matches has no teams to name, so it draws nothing.
  if (!match) return null;
  const sizes = sizesOf(placement, isFinal, hasLargeScores);
  const { anchorA, anchorB, scoreColumnWidth, teamColumnWidth, height } = sizes;
  // The anchors may be mirrored. This flag keeps the scores, and the order of the elements below,
  // in step with where the teams stand.
  const isAOnLeft = anchorA <= anchorB;
  // Two legs with main score, extra time and penalties make six lines, the most that are kept.
  // Outside the final, a tie of two legs shows main scores only, and so does any tie of row 0.
  const lines = cellScores(slot, {
    isBestOf,
    showsExtra: isFinal || (slot.matches.length === 1 && row > 0),
    isAOnLeft,
  }).slice(0, 6);
  const winner = winnerOfTie(slot, isBestOf);
  // Below the scores there is room for longer names, up to a gap before the next team.
  const distance = Math.abs(anchorB - anchorA);
  // In row 0 the next tie's team may be nearer than this tie's other one. With a width of 86 and
  // anchors 50 apart, 86 - 50 + 2 leaves 38 to the neighbour, so 38 counts and not 50.
  const toNextTeam = row === 0 && !isFinal ? Math.min(distance, sizes.width - distance + 2) : distance;
  const nameWidth = toNextTeam - sizes.nameFontSize / 4;
  const scoreWidth = Math.max(scoreColumnWidth, distance - sizes.logoWidth - 2);
  // Centres the stack of logo, gap and one line of name in the height; the scores take the same
  // value to sit at the middle of the logos.
  const teamTop = (height - sizes.logoHeight - sizes.logoNameGap - sizes.nameFontSize * 1.15) / 2;
  const [home, guest] = teamsOf(match).map((team, index) => (
    <Team
      key={index === 0 ? "home" : "guest"}
      {...team}
      sizes={sizes}
      middle={index === 0 ? anchorA : anchorB}
      width={Math.max(teamColumnWidth, nameWidth)}
      top={teamTop}
      result={winner === 0 ? "open" : winner === team.id ? "won" : "lost"}
      isChampion={isFinal && winner !== 0 && winner === team.id}
    />
  ));
  return (
    <button
      type="button"
      className={styles.cell}
      style={{ left: placement.left, top, width: sizes.width, height }}
      disabled={!onTap}
      onClick={onTap}
    >
      {isAOnLeft ? home : guest}
      <span
        className={styles.scores}
        style={{
          left: (anchorA + anchorB - scoreColumnWidth) / 2,
          top: teamTop + sizes.logoHeight / 2,
          width: scoreColumnWidth,
        }}
      >
        {lines.map((line, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the matches of a tie keep their order
          <ScoreLine key={index} line={line} sizes={sizes} width={scoreWidth} />
        ))}
      </span>
      {isAOnLeft ? guest : home}
    </button>
  );
}

function sizesOf(
  { metrics, isBestOf }: NodePlacement,
  isFinal: boolean,
  hasLargeScores: boolean,
): NodeMetrics {
  // A copy, because the painter reads the height from the placement's own metrics and those must
  // stay as they were laid out.
  const sizes = { ...metrics };
  if (isBestOf) {
    // A series has up to three score lines, so they shrink: 11 becomes 9.46, but never less than
    // 8.
    sizes.mainScoreFontSize = Math.max(8, 0.86 * sizes.mainScoreFontSize);
    sizes.extraScoreFontSize = Math.max(6, 0.86 * sizes.extraScoreFontSize);
  }
  if (hasLargeScores) {
    // Runs after the shrinking for a series, so its minimum has the last word: 9.46 grows to 11.8
    // and is then raised to 14.
    sizes.mainScoreFontSize = Math.max(isFinal ? 20 : 14, 1.25 * sizes.mainScoreFontSize);
    // Only the score column widens. The anchors stay, so the teams keep their places and the
    // painted lines still meet them.
    sizes.scoreColumnWidth = Math.max(isFinal ? 80 : 56, sizes.scoreColumnWidth);
  }
  return sizes;
}

interface TeamProps {
  name: string;
  logo: string;
  sizes: NodeMetrics;
  middle: number;
  width: number;
  top: number;
  result: "won" | "lost" | "open";
  isChampion: boolean;
}

function Team({ name, logo, sizes, middle, width, top, result, isChampion }: TeamProps) {
  const { logoWidth, logoHeight, logoNameGap, nameFontSize, nameMaxChars, namePadding } = sizes;
  return (
    <span
      className={`${styles.team} ${styles[result] ?? ""}`}
      style={{ left: middle - width / 2, top, width, gap: logoNameGap, fontSize: nameFontSize }}
    >
      <span className={styles.logo}>
        <TeamLogo name={name} logo={logo} width={logoWidth} height={logoHeight} />
        {isChampion && (
          <AppImage
            src="assets/images/match/data/data_champion.png"
            width={40}
            fit="contain"
            className={styles.crown}
          />
        )}
      </span>
      <span className={styles.name} style={{ paddingInline: namePadding }}>
        {shortName(name, nameMaxChars)}
      </span>
    </span>
  );
}

interface ScoreLineProps {
  line: BracketCellModel;
  sizes: NodeMetrics;
  /** Between the logos. */
  width: number;
}

function ScoreLine({ line: { label, scores, isMain }, sizes, width }: ScoreLineProps) {
  const largest = isMain ? sizes.mainScoreFontSize : sizes.extraScoreFontSize;
  // Label and scores are measured together, as they share one line; the row's font size is the
  // upper limit.
  const fontSize = fittingFontSize(`${label}${scores?.join("-") ?? ""}`, width, largest);
  if (!scores) {
    return (
      <span className={styles.main} style={{ fontSize }}>
        {label}
      </span>
    );
  }
  // Only the smaller number is marked as lower, so a draw leaves both alike.
  const [left, right] = scores;
  return (
    <span className={isMain ? styles.main : styles.extra} style={{ fontSize }}>
      {label}
      <span className={left < right ? styles.lower : ""}>{left}</span>-
      <span className={right < left ? styles.lower : ""}>{right}</span>
    </span>
  );
}
