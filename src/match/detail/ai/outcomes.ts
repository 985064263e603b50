import { MatchSportsType } from "../../../core/match_sports_type.ts";
import type { OutcomeChangeCounts, PlayTypeStatBean } from "../../../expert/plans/models/ai_models.ts";

export const outcomeColours = { red: "#e03e4e", blue: "#4c87f5", green: "#29b360" } as const;

export interface Outcome {
  label: string;
  colour: string;
  /** How many plans have settled on it; null when that isn't told. */
  count: number | null;
  /** Of the bar below, beside those of the others. */
  share: number;
}

const { red, blue, green } = outcomeColours;

type Column = [label: string, counter: keyof OutcomeChangeCounts, colour: string];

const threeWays: Column[] = [
  ["主胜", "s", red],
  ["平局", "p", blue],
  ["客胜", "f", green],
];
const twoWays: Column[] = [
  ["主胜", "s", red],
  ["客胜", "f", green],
];
const overOrUnder: Column[] = [
  ["大于", "s", red],
  ["小于", "f", green],
];
const columnsOf: Record<number, Column[]> = {
  1001: threeWays,
  1002: threeWays,
  1006: twoWays,
  1007: overOrUnder,
};

/** What can happen in one way to play; nothing for one that the app doesn't know. */
export const outcomesOf = ({ playType, changeCnt }: PlayTypeStatBean): Outcome[] =>
  (columnsOf[playType] ?? []).map(([label, counter, colour]) => {
    const count = changeCnt?.[counter]?.total ?? null;
    return { label, colour, count, share: count ?? 0 };
  });

const hidden = (columns: Column[]): Outcome[] =>
  columns.map(([label, , colour]) => ({ label, colour, count: null, share: 1 }));

/** In place of what has to be bought. Basketball knows no draw. */
export const hiddenOutcomes: Record<MatchSportsType, Outcome[]> = {
  [MatchSportsType.football]: hidden(threeWays),
  [MatchSportsType.basketball]: hidden(twoWays),
};
