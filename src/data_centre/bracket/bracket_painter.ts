/*
 * Turns a laid-out bracket into two SVG path strings, one for all links and one for the ways of
 * winners. The upper half is drawn downwards and the lower half upwards, with the same code and
 * mirrored edges. Within a half, the teams of each tie are joined first, then each tie is linked
 * to its successor, and a winner's way is added over that link where the next tie already names
 * the winner. Placeholders get no lines.
 */
import { type BracketLayout, centreOf, type NodePlacement, rowGap } from "./bracket_layout.ts";
import { winnerOfTie } from "./tie_legs.ts";

export type Point = readonly [x: number, y: number];

/** How far a line leaves a tie before it turns. */
const reach = rowGap * 0.38;
const cornerRadius = 4;

/** The lines of a drawing, as the paths of an SVG. */
export interface BracketLines {
  /** From each tie to the one that its winner plays next. */
  links: string;
  /** The ways of those who won. */
  winners: string;
}

/** A line through some points; `rounded` tells for each corner whether it is round. */
export function buildConnectorPath(given: readonly Point[], rounded: readonly boolean[] = []): string {
  // Points closer than 0.1 to the one before are dropped, so a team right above the middle gives
  // no corner without length. If fewer than two remain, the path is empty.
  const points = given.filter((point, index) => index === 0 || distance(point, given[index - 1]!) >= 0.1);
  if (points.length < 2) return "";
  const corners = points.slice(1, -1).map((corner, index) => {
    const [before, after] = [points[index]!, points[index + 2]!];
    // At most half of each neighbouring stretch, so that two curves on one stretch can't overlap.
    const radius = Math.min(cornerRadius, distance(corner, before) / 2, distance(corner, after) / 2);
    if (!rounded[index] || radius <= 0.1) return `L${text(corner)}`;
    // The corner itself is the control point. From 0 0 over 10 0 to 10 20 with radius 4, this
    // gives L6 0Q10 0 10 4.
    return `L${text(towards(corner, before, radius))}Q${text(corner)} ${text(towards(corner, after, radius))}`;
  });
  return `M${text(points[0]!)}${corners.join("")}L${text(points.at(-1)!)}`;
}

const distance = ([x, y]: Point, [otherX, otherY]: Point) => Math.hypot(x - otherX, y - otherY);
const towards = (from: Point, to: Point, length: number): Point => {
  // Divides by the distance, so both points must differ; the radius check in the caller sees to
  // that.
  const share = length / distance(from, to);
  return [from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share];
};
const text = (point: Point) => point.map((value) => Math.round(value * 100) / 100).join(" ");

export function paintBracket({ halves, final }: BracketLayout): BracketLines {
  const links: string[] = [];
  const winners: string[] = [];
  halves.forEach((rows, half) => {
    const isUpper = half === 0;
    // The near edge faces the final, the far edge looks away from it. Lines leave a tie at the
    // near edge and arrive at the far edge of the next.
    const nearEdge = ({ top, metrics }: NodePlacement) => (isUpper ? top + metrics.height : top);
    const farEdge = ({ top, metrics }: NodePlacement) => (isUpper ? top : top + metrics.height);
    const turn = (node: NodePlacement) => nearEdge(node) + (isUpper ? reach : -reach);

    for (const node of rows.flat().filter(isDrawn)) {
      const middle: Point = [centreOf(node), turn(node)];
      for (const x of [node.teamAx, node.teamBx]) {
        links.push(buildConnectorPath([[x, nearEdge(node)], [x, turn(node)], middle], [true]));
      }
    }
    const steps = rows.flatMap((row, index) =>
      row.map((child, place) => {
        const isLast = index === rows.length - 1;
        // Places 2 and 3 lead to place 1 of the next row, so rows must keep their placeholders.
        // The last row leads to the final only if it holds a single tie.
        const next = isLast ? row.length === 1 && final : rows[index + 1]![Math.floor(place / 2)];
        return { child, next };
      }),
    );
    for (const { child, next } of steps) {
      if (!next || !isDrawn(child) || !isDrawn(next)) continue;
      const end: Point = [centreOf(child), farEdge(next)];
      links.push(buildConnectorPath([[centreOf(child), turn(child)], end]));
      const x = winnerAnchor(child, next);
      if (x === undefined) continue;
      const way: Point[] = [[x, nearEdge(child)], [x, turn(child)], [centreOf(child), turn(child)], end];
      // Only the turn below the team is round; the second corner stays sharp, where the ways of
      // both teams join the link.
      winners.push(buildConnectorPath(way, [true, false]));
    }
  });
  return { links: links.join(""), winners: winners.join("") };
}

const isDrawn = ({ slot }: NodePlacement) => !slot.isPlaceholder;

/** Where the way of a winner begins who plays in the next tie. */
function winnerAnchor({ slot, isBestOf, teamAx, teamBx }: NodePlacement, next: NodePlacement) {
  const winner = winnerOfTie(slot, isBestOf);
  const [match, nextMatch] = [slot.matches[0], next.slot.matches[0]];
  // A winner whom the next tie doesn't name yet gets no way, only the plain link.
  if (!winner || !match || !nextMatch || ![nextMatch.homeId, nextMatch.guestId].includes(winner))
    return undefined;
  if (winner === match.guestId) return teamBx;
  return winner === match.homeId ? teamAx : undefined;
}
