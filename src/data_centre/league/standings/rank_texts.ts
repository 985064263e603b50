/*
 * Turns the raw texts of a basketball row into what its cells say, with "-" for what is missing or
 * unreadable.
 */
import type { BasketballRankRow } from "../basketball_models.ts";

/** What the cells of a basketball table say: 胜/负, 胜率, 胜差 and 近况. */
export const rankCells = ({ won, lost, wonRate, gameBack, streaks }: BasketballRankRow): string[] => [
  `${won || "-"}/${lost || "-"}`,
  percentText(wonRate),
  gameBack || "-",
  streakText(streaks),
];

function percentText(rate: string): string {
  // `Number("")` is 0, so a blank rate would read "0.0%" without this test; "0.625" reads "62.5%".
  const share = rate.trim() === "" ? Number.NaN : Number(rate);
  return Number.isNaN(share) ? "-" : `${(share * 100).toFixed(1)}%`;
}

function streakText(streak: string): string {
  // The sign tells wins from losses: "3" reads 3连胜, "-2" reads 2连败.
  const count = /^\s*[+-]?\d+\s*$/.test(streak) ? Number(streak) : 0;
  if (count === 0) return "-";
  return `${Math.abs(count)}连${count > 0 ? "胜" : "败"}`;
}
