/*
 * Shows the ties of roadVs16 in two rows, with the teams that go on between them and a badge in
 * the middle. The measured width gives one set of columns, which the painted lines and the ties
 * share; nothing is drawn while that width is 0. Each tie draws its own button and, apart from it,
 * the place for the team that goes on. Who stands in that place follows winTeamId alone, while the
 * marking of the two teams can also come from the scores.
 */
import { TeamLogo } from "../team_logo.tsx";
import { shortName } from "../team_names.ts";
import { BracketLinesView } from "./bracket_lines.tsx";
import { type KnockoutSlotModel, shownSlots } from "./bracket_model.ts";
import type { BracketTreeViewProps } from "./bracket_tree_view.tsx";
import { cellScores } from "./cell_scores.ts";
import { advancedTeam, paintRoad, type RoadColumns, roadColumns, roadRows } from "./playoff_road.ts";
import styles from "./playoff_road_view.module.css";
import { teamsOf, winnerOfTie } from "./tie_legs.ts";
import { useOwnWidth } from "./use_own_width.ts";

/** The play-off before a cup: its ties above and below, and the teams that go on towards the middle. */
export function PlayoffRoadView({ model, tapOn }: Pick<BracketTreeViewProps, "model" | "tapOn">) {
  const [box, width] = useOwnWidth();
  // Drops ties without a match to show, so the first match of each remaining slot can be read
  // below without a check.
  const slots = shownSlots(model.roadVs16);
  // With an odd number the upper row gets one more: seven ties become four and three. Columns are
  // counted for the upper row, so the lower one always fits and leaves its last column free.
  const half = Math.ceil(slots.length / 2);
  const halves = [slots.slice(0, half), slots.slice(half)] as const;
  const columns = roadColumns(half, width);
  return (
    <div ref={box} className={styles.road} style={{ height: roadRows.height }}>
      {width > 0 && (
        <>
          <BracketLinesView {...paintRoad(halves, columns, width)} />
          {halves.map((ties, index) =>
            ties.map((slot, column) => (
              <RoadTie
                key={slot.matches[0]!.matchId || `${index}/${column}`}
                slot={slot}
                columns={columns}
                column={column}
                isUpper={index === 0}
                onTap={tapOn(slot, false)}
              />
            )),
          )}
          <div className={styles.badge} style={{ top: roadRows.badge }}>
            晋级
          </div>
        </>
      )}
    </div>
  );
}

interface RoadTieProps {
  slot: KnockoutSlotModel;
  columns: RoadColumns;
  column: number;
  isUpper: boolean;
  onTap?: () => void;
}

function RoadTie({ slot, columns, column, isUpper, onTap }: RoadTieProps) {
  const { width, left, teamOffset, sizes } = columns;
  const rows = isUpper ? roadRows.upper : roadRows.lower;
  const match = slot.matches[0]!;
  const advanced = advancedTeam(slot);
  // The backend's word comes first and the result of the matches stands in for it. In the second
  // case a team is marked as won although the place for the advanced team still has no name.
  const winner = advanced?.id ?? winnerOfTie(slot, false);
  const top = isUpper ? 18 : 30;
  // More than two matches count as a series here, which lets cellScores take three instead of two.
  // Extra time and penalties are left out, and the home team of the first match is always on the
  // left.
  const lines = cellScores(slot, { isBestOf: slot.matches.length > 2, showsExtra: false, isAOnLeft: true });
  // The offset from the middle is the one that paintRoad uses; if one changes alone, the lines no
  // longer start at the teams.
  const [home, guest] = teamsOf(match).map(({ id, name, logo }, index) => (
    <span
      key={index === 0 ? "home" : "guest"}
      className={`${styles.team} ${winner === 0 ? "" : winner === id ? styles.won : styles.lost}`}
      style={{
        left: width / 2 + (index === 0 ? -teamOffset : teamOffset),
        top,
        width: sizes.teamColumnWidth,
        gap: sizes.logoNameGap,
        fontSize: sizes.tieName,
      }}
    >
      <TeamLogo name={name} logo={logo} width={sizes.tieLogo} />
      {shortName(name, sizes.tieNameMaxChars)}
    </span>
  ));
  // Button and advanced team are siblings with the same left edge and width, each at its own
  // height in the road. Only the tie itself can be tapped, and it is disabled when tapOn gives
  // nothing.
  return (
    <>
      <button
        type="button"
        className={styles.tie}
        style={{ left: left(column), top: rows.ties, width }}
        disabled={!onTap}
        onClick={onTap}
      >
        {home}
        <span className={styles.scores} style={{ top: top - 5, fontSize: sizes.score }}>
          {lines.map(({ label, scores }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the matches of a tie keep their order
            <span key={index}>{scores ? <TieScore left={scores[0]} right={scores[1]} /> : label}</span>
          ))}
        </span>
        {guest}
      </button>
      <div
        className={styles.advanced}
        style={{
          left: left(column),
          top: rows.winners,
          width,
          gap: sizes.logoNameGap,
          fontSize: sizes.winnerName,
        }}
      >
        <TeamLogo name={advanced?.name ?? ""} logo={advanced?.logo ?? ""} width={sizes.winnerLogo} />
        {shortName(advanced?.name ?? "", sizes.winnerNameMaxChars)}
      </div>
    </>
  );
}

/**
 * With equal scores neither side is marked as lower.
 */
const TieScore = ({ left, right }: { left: number; right: number }) => (
  <>
    <span className={left < right ? styles.lower : ""}>{left}</span>-
    <span className={right < left ? styles.lower : ""}>{right}</span>
  </>
);
