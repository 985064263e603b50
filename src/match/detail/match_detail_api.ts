import { anyAsText, type Infer, listOf, optional, record } from "../../core/json/schema.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { MatchHeadModel } from "./head_model.ts";

/** What is loaded here comes again every 30 seconds: a failure shows on the page, if at all. */
const options = { encrypted: false, showToast: false };

export const fetchMatchHead = (sport: MatchSportsType, matchId: number) =>
  sport === MatchSportsType.football
    ? AppNetwork.post("/match/app-match-do/info", {
        model: optional(MatchHeadModel),
        data: matchId,
        ...options,
      })
    : AppNetwork.post("/basketball/app-basketball-match-do/head", {
        model: optional(MatchHeadModel),
        data: { matchQxbId: matchId },
        ...options,
      });

/** A stream on which a match can be watched. */
export const MatchLiveRoomModel = record({
  name: anyAsText,
  /** The picture shown until it plays. */
  image: anyAsText,
  url: anyAsText,
});
export type MatchLiveRoomModel = Infer<typeof MatchLiveRoomModel>;

export const fetchMatchVideos = (sport: MatchSportsType, matchId: number) =>
  AppNetwork.post("/info/info-video-do/list", {
    model: listOf(MatchLiveRoomModel),
    data: { matchId, sportsId: sport },
    ...options,
  });
