/*
 * Computes the geometry of a play-off drawn as two rows of ties around a badge. The column sizes
 * follow from the number of ties and the available width, and the view and the painter both use
 * them, so that lines end at the teams. The painter leads both teams of a tie to the place of the
 * one that goes on, and gathers the decided columns on a bar that leads to the badge. Vertical
 * positions are fixed, only horizontal ones scale.
 */
import type { KnockoutSlotModel } from "./bracket_model.ts";
import { type BracketLines, buildConnectorPath, type Point } from "./bracket_painter.ts";
import { clamp } from "./node_metrics.ts";
import { teamsOf } from "./tie_legs.ts";

/** The rows of the drawing from above, in points. */
export const roadRows = {
  height: 480,
  upper: { ties: 0, winners: 128, start: 66, bar: 92, end: 122 },
  lower: { ties: 378, winners: 292, start: 402, bar: 386, end: 358 },
  badge: 222,
};

const margin = 8;
const gap = 6;

export interface RoadColumns {
  width: number;
  left: (index: number) => number;
  centre: (index: number) => number;
  /** From the middle of a column to the middle of either team. */
  teamOffset: number;
  sizes: RoadSizes;
}

interface RoadSizes {
  teamColumnWidth: number;
  scoreColumnWidth: number;
  tieLogo: number;
  tieName: number;
  tieNameMaxChars: number;
  score: number;
  winnerLogo: number;
  winnerName: number;
  winnerNameMaxChars: number;
  logoNameGap: number;
}

export function roadColumns(count: number, available: number): RoadColumns {
  // Four columns in 390 points: 374 remain inside the margins, 356 without the three gaps, so each
  // is 89 wide.
  const width = (Math.max(available - 2 * margin, 1) - (count - 1) * gap) / count;
  const scale = clamp(available / 390, 0.76, 1);
  // The narrower of two measures, screen and column, sets most sizes. For 89 points it is 89 / 92,
  // about 0.97.
  const tight = Math.min(scale, clamp(width / 92, 0.68, 1));
  const between = clamp(6 * tight, 3, 6);
  // Half of what the gap between the teams leaves, within limits: at a width of 89 about 41.6. The
  // team offset below is then about 23.7, which puts the outer edge of each team on the edge of
  // its column.
  const teamColumnWidth = Math.min(clamp(54 * tight, 34, 54), Math.max(20, (width - between) / 2));
  const left = (index: number) => margin + index * (width + gap);
  return {
    width,
    left,
    centre: (index) => left(index) + width / 2,
    teamOffset: width * clamp(0.5 - teamColumnWidth / (2 * width), 0.18, 0.34),
    sizes: {
      teamColumnWidth,
      scoreColumnWidth: clamp(
        Math.min(42 * tight, Math.max(26, width - 2 * teamColumnWidth - between)),
        26,
        42,
      ),
      tieLogo: clamp(24 * tight, 16, 24),
      tieName: clamp((0.82 + 0.18 * tight) * 9, 7.4, 9),
      tieNameMaxChars: tight < 0.78 ? 3 : tight < 0.9 ? 4 : 5,
      score: clamp((0.86 + 0.14 * tight) * 11, 9.2, 11),
      winnerLogo: clamp((0.9 + 0.1 * tight) * 32, 26, 32),
      winnerName: clamp((0.86 + 0.14 * scale) * 11, 9.6, 11),
      winnerNameMaxChars: scale < 0.84 ? 5 : 7,
      logoNameGap: clamp((0.72 + 0.28 * tight) * 6, 4, 6),
    },
  };
}

/** The team that goes on: only the backend says which, whatever the scores are. */
export const advancedTeam = ({ winTeamId, matches }: KnockoutSlotModel) =>
  matches.flatMap(teamsOf).find(({ id }) => id > 0 && id === winTeamId);

/** The lines from each tie to the team that goes on, and from there to the badge in the middle. */
export function paintRoad(
  halves: readonly [upper: KnockoutSlotModel[], lower: KnockoutSlotModel[]],
  columns: RoadColumns,
  width: number,
): BracketLines {
  const links: string[] = [];
  const winners: string[] = [];
  halves.forEach((slots, half) => {
    const { start, bar, end } = half === 0 ? roadRows.upper : roadRows.lower;
    const decided: number[] = [];
    slots.forEach((slot, index) => {
      const centre = columns.centre(index);
      const advanced = advancedTeam(slot);
      // Each slot needs at least one match here; the view takes its slots from shownSlots, which
      // drops those without.
      teamsOf(slot.matches[0]!).forEach((team, side) => {
        const x = centre + (side === 0 ? -1 : 1) * columns.teamOffset;
        const way: Point[] = [
          [x, start],
          [x, bar],
          [centre, bar],
          [centre, end],
        ];
        // Both ways meet at the centre of the bar and run on together, so the second corner stays
        // sharp.
        const line = buildConnectorPath(way, [true, false]);
        links.push(line);
        // The same line is painted again as a winner's. Without an advanced team no id matches,
        // and the column stays off the bar to the badge.
        if (team.id === advanced?.id) {
          winners.push(line);
          decided.push(centre);
        }
      });
    });
    if (decided.length > 0) winners.push(linesToBadge(decided, half === 0, width / 2));
  });
  return { links: links.join(""), winners: winners.join("") };
}

function linesToBadge(columns: readonly number[], isUpper: boolean, middle: number): string {
  // The upper bar ends at the badge's top, 222; the lower one comes from below and stops 36
  // further down, at 258.
  const [from, bar, badge] = isUpper ? [194, 202, roadRows.badge] : [286, 278, roadRows.badge + 36];
  const ends = [...columns, middle];
  // A stub from each decided column, a bar across, and one line to the badge. The middle counts as
  // an end of the bar, so it reaches the badge even if all columns lie on one side: 52.5 and 147.5
  // with middle 195 give a bar from 52.5 to 195.
  return [
    ...columns.map((x) => `M${x} ${from}V${bar}`),
    `M${Math.min(...ends)} ${bar}H${Math.max(...ends)}`,
    `M${middle} ${bar}V${badge}`,
  ].join("");
}
