import { finalLabel, type KnockoutRound, type KnockoutSlotModel } from "./bracket_model.ts";
import { clamp, finalMetrics, type NodeMetrics, rowGaps, rowMetrics } from "./node_metrics.ts";
import { winnerOfTie } from "./tie_legs.ts";

/** Between two rounds, in points. */
export const rowGap = 42;
/** Between the halves, or above and below the final. */
const middleMargin = 26;

/** Where a tie is drawn, in the points of the whole tree. */
export interface NodePlacement {
  slot: KnockoutSlotModel;
  isBestOf: boolean;
  left: number;
  top: number;
  metrics: NodeMetrics;
  /** The middles of the columns of the home and the guest team. */
  teamAx: number;
  teamBx: number;
  /** Counted from the earliest round. */
  row: number;
}

/** The upper half grows down to the final, the lower one up to it. Rows begin with the earliest round. */
export interface BracketLayout {
  width: number;
  height: number;
  halves: readonly [upper: NodePlacement[][], lower: NodePlacement[][]];
  final?: NodePlacement;
}

/**
 * The places of all ties of a tree for a phone held upright. In play-offs (`inSlotOrder`) a team stands below the tie that it
 * came from on the left; in cups the winners tell which one that is.
 */
export function layoutBracket(
  rounds: readonly KnockoutRound[],
  availableWidth: number,
  { inSlotOrder = false } = {},
): BracketLayout {
  const width = Math.max(availableWidth, 1);
  const final = rounds.find(({ label }) => label === finalLabel);
  const sides = rounds.filter((round) => round !== final);
  const split = sides.map(({ slots }) => {
    const half = Math.ceil(slots.length / 2);
    return [slots.slice(0, half), slots.slice(half)] as const;
  });
  const metrics = rowMetrics(
    split.map(([upper, lower]) => Math.max(1, upper.length, lower.length)),
    width,
  );
  const finalSize = finalMetrics(width);
  const rowTops = metrics.map((_, row) => sum(metrics.slice(0, row).map(({ height }) => height + rowGap)));
  const halfHeight = sum(metrics.map(({ height }) => height)) + Math.max(0, metrics.length - 1) * rowGap;
  const middle = final ? finalSize.height + 2 * middleMargin : middleMargin;

  const placeHalf = (half: 0 | 1) => {
    const rows: NodePlacement[][] = [];
    metrics.forEach((size, row) => {
      const top = half === 0 ? rowTops[row]! : 2 * halfHeight + middle - rowTops[row]! - size.height;
      const { isBestOf } = sides[row]!;
      const slots = split[row]![half];
      const anchors =
        row === 0
          ? firstRowAnchors(slots.length, size, width)
          : slots.map((slot, index) => laterAnchors(slot, index, rows[row - 1]!, size, width, inSlotOrder));
      rows.push(
        slots.map((slot, index) => ({
          slot,
          isBestOf,
          top,
          row,
          ...placeNode(anchors[index]!, size, width),
        })),
      );
    });
    return rows;
  };
  const halves = [placeHalf(0), placeHalf(1)] as const;
  const finalSlot = final?.slots.find(({ isPlaceholder }) => !isPlaceholder);
  return {
    width,
    height: rounds.length > 0 ? 2 * halfHeight + middle : 0,
    halves,
    final: finalSlot && {
      ...placeFinal(halves, finalSize, width),
      slot: finalSlot,
      isBestOf: final!.isBestOf,
      top: halfHeight + middleMargin,
      row: 0,
    },
  };
}

type Anchors = readonly [a: number, b: number];

function firstRowAnchors(count: number, size: NodeMetrics, width: number): Anchors[] {
  if (count === 1) return [[width / 2 - size.width / 4, width / 2 + size.width / 4]];
  const gap = rowGaps(count, size.width, width);
  const start = (width - count * size.width - (count - 1) * gap) / 2;
  return Array.from({ length: count }, (_, index) => {
    const left = start + index * (size.width + gap);
    return [left + size.anchorA, left + size.anchorB];
  });
}

/** The team columns stand below the ties that the teams came from. */
function laterAnchors(
  slot: KnockoutSlotModel,
  index: number,
  before: readonly NodePlacement[],
  size: NodeMetrics,
  width: number,
  inSlotOrder: boolean,
): Anchors {
  const [first, second] = [before[2 * index], before[2 * index + 1]];
  if (first && second) {
    const places: Anchors = [centreOf(first), centreOf(second)];
    return !inSlotOrder && isCrossed(slot, first, second) ? [places[1], places[0]] : places;
  }
  const left = (first ? first.left + first.metrics.width / 2 : width / 2) - size.width / 2;
  return [left + size.anchorA, left + size.anchorB];
}

/** Whether the home team came from the second tie. One known winner tells it for both. */
function isCrossed({ matches }: KnockoutSlotModel, first: NodePlacement, second: NodePlacement): boolean {
  const { homeId = 0, guestId = 0 } = matches[0] ?? {};
  const [winner, other] = [first, second].map(({ slot, isBestOf }) => winnerOfTie(slot, isBestOf));
  if (winner && (winner === homeId || winner === guestId)) return winner === guestId;
  return other !== 0 && other === homeId;
}

function placeNode([teamAx, teamBx]: Anchors, size: NodeMetrics, width: number) {
  const middle = (teamAx + teamBx - size.anchorA - size.anchorB) / 2;
  const left = clamp(middle, 0, width - size.width);
  return { left, teamAx, teamBx, metrics: { ...size, anchorA: teamAx - left, anchorB: teamBx - left } };
}

function placeFinal(halves: BracketLayout["halves"], size: NodeMetrics, width: number) {
  const places = halves.flatMap((rows) => {
    const last = rows.at(-1)?.[0];
    return last ? [clamp(centreOf(last) - size.width / 2, 0, width - size.width)] : [];
  });
  const left = places.length > 0 ? sum(places) / places.length : (width - size.width) / 2;
  return { left, teamAx: left + size.anchorA, teamBx: left + size.anchorB, metrics: size };
}

export const centreOf = ({ teamAx, teamBx }: NodePlacement): number => (teamAx + teamBx) / 2;

const sum = (values: readonly number[]): number => values.reduce((total, value) => total + value, 0);
