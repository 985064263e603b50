import type { MatchSummaryModel } from "../match_models.ts";

/** What the score alone doesn't tell: the neutral ground, extra time, the shoot-out and who has won in the end. */
export function footballResultTexts(match: MatchSummaryModel): string[] {
  const isNeutral = match.neutrality === 1;
  if (match.homeScoreOt === null && match.homeScorePk === null && !isNeutral) return [];
  return [
    [isNeutral && "中立场", match.locationCn].filter(Boolean).join(":"),
    scoreText("90分钟", match.homeScore90, match.guestScore90),
    scoreText("120分钟", match.homeScoreOt, match.guestScoreOt),
    scoreText("点球", match.homeScorePk, match.guestScorePk),
    match.status === "7" ? winnerText(match) : "",
  ].filter((text) => text !== "");
}

const scoreText = (part: string, home: number | null, guest: number | null): string =>
  home === null || guest === null ? "" : `${part}[${home}-${guest}]`;

function winnerText(match: MatchSummaryModel): string {
  const { homeScorePk, guestScorePk } = match;
  // In a second leg there is a shoot-out after a victory, too, and it decides alone.
  const isShootOut = homeScorePk !== null && guestScorePk !== null && homeScorePk !== guestScorePk;
  const home = isShootOut ? homeScorePk : sum(match.homeScore90, match.homeScoreOt);
  const guest = isShootOut ? guestScorePk : sum(match.guestScore90, match.guestScoreOt);
  if (home === guest) return "平局";
  return `${home > guest ? match.homeName : match.guestName}胜出`;
}

const sum = (...scores: (number | null)[]): number =>
  scores.reduce<number>((total, score) => total + (score ?? 0), 0);
