/*
 * Turns a team's line-up into rows of players and short texts. An empty formation counts as 442 in
 * both the rows and the text, so the two agree.
 */
import { formatDecimal2 } from "../../../ui/format/numbers.ts";
import type { LineupPlayerModel, TeamLineup } from "./lineup_models.ts";

/** The starters as they stand on the pitch, the goalkeeper first. Empty unless eleven fill the formation. */
export function formationRows({ starters, formation }: TeamLineup): LineupPlayerModel[][] {
  // Anything but a digit becomes 0: "4-4-2" gives 4, 0, 4, 0, 2, and the zeros are dropped below.
  const sizes = [...(formation || "442")].map((digit) => Number.parseInt(digit, 10) || 0);
  const fits = starters.length === 11 && sizes.reduce((sum, size) => sum + size, 0) === 10;
  if (!fits) return [];
  // Place 0 is the goalkeeper's, whom the formation doesn't count.
  let next = 1;
  const rows = sizes
    .filter((size) => size > 0)
    .map((size) => {
      // Moved on before the cut, so the row reaches back by its size: 442 takes places 1 to 4, 5
      // to 8, then 9 and 10.
      next += size;
      return starters.slice(next - size, next);
    });
  return [starters.slice(0, 1), ...rows];
}

export const formationText = ({ formation }: TeamLineup): string =>
  [...(formation || "442")].filter((digit) => digit !== "-").join("-");

/**
 * An age that can't be read also arrives as 0.
 */
export const averageAgeText = ({ averageAge }: TeamLineup): string =>
  averageAge === 0 ? "" : `平均${averageAge}岁`;

/**
 * Text that is no number counts as 0; only an empty one hides the worth.
 */
export const worthText = ({ worth }: TeamLineup): string =>
  worth === "" ? "" : `身价${formatDecimal2(Number(worth) || 0)}万英镑`;
