import type { AnalysisMatchModel } from "./analysis_models.ts";

/** Whose past matches a section lists: those of both teams against each other, or those of one of them. */
export type MatchDataVSViewType = "all" | "home" | "guest";

/** The match that is about to be played. */
export interface MatchAhead {
  homeId: number;
  guestId: number;
  leagueId: number;
}

export interface PastMatchFilter {
  /** Only matches in which the teams played where they will play this time. */
  sameHomeAway: boolean;
  sameLeague: boolean;
  /** How many matches count. */
  window: number;
}

export const focusTeamOf = (kind: MatchDataVSViewType, { homeId, guestId }: MatchAhead): number =>
  kind === "guest" ? guestId : homeId;

export function filterPastMatches(
  matches: readonly AnalysisMatchModel[],
  kind: MatchDataVSViewType,
  ahead: MatchAhead,
  { sameHomeAway, sameLeague, window }: PastMatchFilter,
): AnalysisMatchModel[] {
  const isAtSamePlace = ({ homeId, guestId }: AnalysisMatchModel) =>
    (kind === "guest" || homeId === ahead.homeId) && (kind === "home" || guestId === ahead.guestId);
  return matches
    .filter((match) => !sameHomeAway || isAtSamePlace(match))
    .filter((match) => !sameLeague || match.leagueId === ahead.leagueId)
    .slice(0, window);
}

/** Those offered first, or the last ones before the match. */
export type OddsMoment = "first" | "last";

function oddsOf(match: AnalysisMatchModel, moment: OddsMoment) {
  const { ah1, ah1Win, odds1W, odds1D, odds1L, sb1, sb1Win } = match;
  const { ah2, ah2Win, odds2W, odds2D, odds2L, sb2, sb2Win } = match;
  return moment === "first"
    ? { handicap: ah1, handicapWin: ah1Win, prices: [odds1W, odds1D, odds1L], goals: sb1, goalsWin: sb1Win }
    : { handicap: ah2, handicapWin: ah2Win, prices: [odds2W, odds2D, odds2L], goals: sb2, goalsWin: sb2Win };
}

/** How often each outcome came, and how many of a hundred were the first one, rounded up. */
interface Tally {
  won: number;
  drawn: number;
  lost: number;
  rate: number;
}

function tally(outcomes: readonly (number | null)[], all?: number): Tally {
  const [won, drawn, lost] = [3, 1, 0].map(
    (code) => outcomes.filter((outcome) => outcome === code).length,
  ) as [number, number, number];
  const total = all ?? won + drawn + lost;
  return { won, drawn, lost, rate: total === 0 ? 0 : Math.ceil((won * 100) / total) };
}

/** What the listed matches come to for the team in focus. */
export function summaryOf(matches: readonly AnalysisMatchModel[], focus: number, moment: OddsMoment) {
  const goals = (isOwn: boolean) =>
    matches.reduce((sum, { homeId, homeScore, guestScore }) => {
      const score = (homeId === focus) === isOwn ? homeScore : guestScore;
      return sum + (score ?? 0);
    }, 0);
  const odds = matches.map((match) => oddsOf(match, moment));
  return {
    scored: goals(true),
    conceded: goals(false),
    results: tally(
      matches.map(({ win }) => win),
      matches.length,
    ),
    handicaps: tally(odds.map(({ handicapWin }) => handicapWin)),
    totals: tally(odds.map(({ goalsWin }) => goalsWin)),
  };
}

/** An outcome as it stands in the table: a word, a number below it and the colour of both. */
export interface ColouredResultLabel {
  label: string;
  value: string;
  colour: string;
}

const colours = new Map<number | null, string>([
  [3, "var(--brand)"],
  [1, "var(--blue)"],
  [0, "#29b360"],
]);

export const resultColour = (outcome: number | null): string => colours.get(outcome) ?? "var(--text)";

const labelled = (outcome: number | null, words: string, value: string): ColouredResultLabel => ({
  label: words[[3, 1, 0].indexOf(outcome ?? -1)] ?? "",
  value: value || "--",
  colour: resultColour(outcome),
});

/** With the price that was offered on what happened. */
export function matchResultLabel(match: AnalysisMatchModel, focus: number, moment: OddsMoment) {
  const [homeWins, draw, guestWins] = oddsOf(match, moment).prices;
  const isHome = match.homeId === focus;
  const price = new Map([
    [3, isHome ? homeWins : guestWins],
    [1, draw],
    [0, isHome ? guestWins : homeWins],
  ]).get(match.win ?? -1);
  return labelled(match.win, "胜平负", (match.odds1Win !== null && price) || "");
}

export function handicapLabel(match: AnalysisMatchModel, moment: OddsMoment): ColouredResultLabel {
  const { handicap, handicapWin } = oddsOf(match, moment);
  return labelled(handicapWin, "赢走输", handicap);
}

export function goalsLabel(match: AnalysisMatchModel, moment: OddsMoment): ColouredResultLabel {
  const { goals, goalsWin } = oddsOf(match, moment);
  return labelled(goalsWin, "大走小", goals);
}
