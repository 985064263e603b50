import { MatchSportsType } from "../../core/match_sports_type.ts";
import { BasketballStatus, FootballStatus, hasBegun, isClockRunning } from "../../core/match_status.ts";
import type { MatchHeadModel } from "../../live/room/match_head.ts";
import { basketballStatusText, footballStatusText } from "./status_texts.ts";

/** One team on the page of its match. */
export interface SideFacts {
  name: string;
  logo: string;
  /** Its place in the league. */
  label: string;
  /** Empty as long as there is none. */
  score: string;
}

/** What the head of either sport tells, under one name. */
export interface MatchFacts {
  /** Under which the user follows it; 0 while it is unknown. */
  followId: number;
  stateText: string;
  /** The running minute of a football match; empty while none runs. */
  minute: string;
  kickoff: string;
  league: string;
  /** The page with the match's animation; empty when there is none. */
  animation: string;
  hasVideo: boolean;
  isAhead: boolean;
  isOver: boolean;
  isCalledOff: boolean;
  /** Between its start and its end, the end included. */
  hasBegun: boolean;
  /** From left to right. */
  sides: [SideFacts, SideFacts];
  /** Of the first half, from left to right; empty before its end. */
  halfScore: string;
  /** Further scores, or the lines that were offered on the match. */
  notes: string[];
}

export const matchFacts = (sport: MatchSportsType, matchId: number, head: MatchHeadModel): MatchFacts =>
  sport === MatchSportsType.football ? footballFacts(head) : basketballFacts(matchId, head);

/** Cancelled, postponed or without a date. */
const footballCalledOff = [8, 11, 12];
const basketballCalledOff = [13, 15];

const withoutDashes = (score: string) => score.replaceAll("-", "");

function footballFacts(head: MatchHeadModel): MatchFacts {
  const { baseInfo } = head;
  const state = baseInfo?.status ?? 0;
  const isCalledOff = footballCalledOff.includes(state);
  const score = (value: string) => (isCalledOff ? "" : withoutDashes(value));
  return {
    followId: baseInfo?.id ?? 0,
    stateText: footballStatusText(state),
    minute: isClockRunning(FootballStatus, state) ? head.runningTime.replaceAll("'", "") : "",
    kickoff: baseInfo?.matchTime ?? "",
    league: baseInfo?.nameChsShort ?? "",
    animation: baseInfo?.dhUrl ?? "",
    hasVideo: baseInfo?.video === 1,
    isAhead: state === FootballStatus.notStarted,
    isOver: state === FootballStatus.finished,
    isCalledOff,
    hasBegun: hasBegun(FootballStatus, state),
    sides: [
      {
        name: baseInfo?.homeName ?? "",
        logo: baseInfo?.homeLogo ?? "",
        label: baseInfo?.homeRanking ?? "",
        score: score(head.homeScore),
      },
      {
        name: baseInfo?.guestName ?? "",
        logo: baseInfo?.guestLogo ?? "",
        label: baseInfo?.guestRanking ?? "",
        score: score(head.awayScore),
      },
    ],
    halfScore: isCalledOff || !head.homeHalfScore ? "" : `${head.homeHalfScore} - ${head.awayHalfScore}`,
    notes: [
      head.homeScoreOt && `加时${head.homeScoreOt}-${head.awayScoreOt}`,
      head.homeScorePk && `点球${head.homeScorePk}-${head.awayScorePk}`,
    ].filter(Boolean),
  };
}

function basketballFacts(followId: number, head: MatchHeadModel): MatchFacts {
  const state = head.statusId;
  const isCalledOff = basketballCalledOff.includes(state);
  const score = (value: string) => (isCalledOff ? "" : withoutDashes(value));
  const label = (side: string, position: string) => side + (position && `[${position}]`);
  const hasLine = (line: string) => line !== "" && line !== "0";
  return {
    followId,
    stateText: basketballStatusText(state, head.remainingTime),
    minute: "",
    kickoff: head.matchTime,
    league: head.leagueName,
    animation: head.dhUrl,
    hasVideo: head.video === 1,
    isAhead: state === BasketballStatus.notStarted,
    isOver: state === BasketballStatus.finished,
    isCalledOff,
    hasBegun: hasBegun(BasketballStatus, state),
    sides: [
      {
        name: head.awayTeamName,
        logo: head.awayTeamLogo,
        label: label("客", head.awayPosition),
        score: score(head.awayScore),
      },
      {
        name: head.homeTeamName,
        logo: head.homeTeamLogo,
        label: label("主", head.homePosition),
        score: score(head.homeScore),
      },
    ],
    halfScore: isCalledOff || !head.awayHalfScore ? "" : `(${head.awayHalfScore} - ${head.homeHalfScore})`,
    notes: [
      hasLine(head.matchPursueScore) ? `差${head.matchPursueScore}` : "",
      hasLine(head.matchScore) ? `总${head.matchScore}` : "",
    ].filter(Boolean),
  };
}
