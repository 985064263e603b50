/*
 * Turns a row of a match list into the head model that the match page draws from. headOfRow checks
 * the raw record, parses it with the list model of its sport and hands it to the builder for
 * football or basketball. The two builders fill different fields of the same MatchHeadModel, and
 * whatever can't be read ends as null.
 */
import { isJsonMap, parseIntOrZero } from "../../core/json/schema.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { BasketballStatus } from "../../core/match_status.ts";
import { MatchBaseInfoModel, MatchHeadModel } from "../../live/room/match_head.ts";
import { BasketballMatchSummaryModel, MatchSummaryModel } from "../list/match_models.ts";

/**
 * What a list already tells about a match, so that its page stands at once. A link of the server may bring anything
 * instead of such a record.
 */
export function headOfRow(sport: MatchSportsType, row: unknown): MatchHeadModel | null {
  if (!isJsonMap(row)) return null;
  // Parsing and building share one try, so a record that makes either of them throw gives null,
  // just like a value that is no map at all.
  try {
    return sport === MatchSportsType.football
      ? footballHead(MatchSummaryModel.fromJson(row))
      : basketballHead(BasketballMatchSummaryModel.fromJson(row));
  } catch {
    return null;
  }
}

/**
 * Keeps "no score yet" apart from nil: null becomes "", while 0 becomes "0".
 */
const scoreText = (score: number | null) => String(score ?? "");

const footballHead = (match: MatchSummaryModel): MatchHeadModel =>
  MatchHeadModel.create({
    baseInfo: MatchBaseInfoModel.create({
      id: match.id,
      nameChsShort: match.leagueName,
      matchTime: match.matchTime,
      status: Number(match.status),
      dhUrl: match.dhUrl,
      video: match.video,
      homeName: match.homeName,
      homeLogo: match.homeLogo,
      homeRanking: match.homeRanking,
      guestName: match.guestName,
      guestLogo: match.guestLogo,
      guestRanking: match.guestRanking,
    }),
    runningTime: match.show,
    homeScore: scoreText(match.homeScore90),
    homeHalfScore: scoreText(match.homeScoreHalf),
    homeScoreOt: scoreText(match.homeScoreOt),
    homeScorePk: scoreText(match.homeScorePk),
    awayScore: scoreText(match.guestScore90),
    awayHalfScore: scoreText(match.guestScoreHalf),
    awayScoreOt: scoreText(match.guestScoreOt),
    awayScorePk: scoreText(match.guestScorePk),
  });

const afterSecondQuarter = 5;

function basketballHead(match: BasketballMatchSummaryModel): MatchHeadModel {
  const { statusId, appMatchScore: quarters } = match;
  // Both ends count: a statusId from 5 up to finished has a half-time score, anything outside that
  // range has none.
  const hasHalfScore = afterSecondQuarter <= statusId && statusId <= BasketballStatus.finished;
  // Needs the texts of both quarters: "25" and "30" give "55", but "25" and "" give "". A quarter
  // of "0" is a text that isn't empty, so it counts.
  const half = (first: string, second: string) =>
    hasHalfScore && first && second ? String(parseIntOrZero(first) + parseIntOrZero(second)) : "";
  return MatchHeadModel.create({
    leagueName: match.leagueName,
    matchTime: match.matchTime,
    statusId: match.statusId,
    homeTeamName: match.homeName,
    homePosition: match.homePosition,
    homeScore: match.homeScore,
    homeHalfScore: half(quarters.homeOne, quarters.homeTwo),
    awayTeamName: match.awayName,
    awayPosition: match.awayPosition,
    awayScore: match.awayScore,
    awayHalfScore: half(quarters.awayOne, quarters.awayTwo),
    matchPursueScore: match.matchPursueScore,
    matchScore: match.matchScore,
    video: match.video,
  });
}
