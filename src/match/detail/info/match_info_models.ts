/*
 * Describes the editors' remark on a match and fetches it for the given sport. Both requests read
 * their answer with the same model, so the tab needn't know which one was made.
 */
import { anyAsText, type Infer, optional, record } from "../../../core/json/schema.ts";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

/** What the editors write about a match. In most texts each line is an item of its own. */
export const MatchInfoModel = record({
  homeFavourable: anyAsText,
  homeUnFavourable: anyAsText,
  homeInjury: anyAsText,
  homeNews: anyAsText,
  homeScore: anyAsText,
  guestFavourable: anyAsText,
  guestUnFavourable: anyAsText,
  guestInjury: anyAsText,
  guestNews: anyAsText,
  guestScore: anyAsText,
  neutrality: anyAsText,
  injuryAnalysis: anyAsText,
  matchData: anyAsText,
  matchForecast: anyAsText,
});
/**
 * Has the name of the value above, so one import serves as type and as model.
 */
export type MatchInfoModel = Infer<typeof MatchInfoModel>;

const options = { model: optional(MatchInfoModel), encrypted: false };

/**
 * The bodies differ: basketball sends the id inside an object, other sports send the bare number.
 */
export const fetchMatchRemark = (sport: MatchSportsType, matchId: number) =>
  sport === MatchSportsType.basketball
    ? AppNetwork.post("/basketball/app-basketball-match-do/teamRemark", { data: { matchId }, ...options })
    : AppNetwork.post("/match/app-match-do/matchRemark", { data: matchId, ...options });
