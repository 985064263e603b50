import { anyAsText, type Infer, listOf, optional, record } from "../../core/json/schema.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { MatchHeadModel } from "./head_model.ts";

/** What comes again every 30 seconds fails silently; `showToast` is for a head that the user waits for. */
const options = { encrypted: false, showToast: false };

export function fetchMatchHead(sport: MatchSportsType, matchId: number, showToast = false) {
  const isFootball = sport === MatchSportsType.football;
  return AppNetwork.post(
    isFootball ? "/match/app-match-do/info" : "/basketball/app-basketball-match-do/head",
    {
      ...options,
      model: optional(MatchHeadModel),
      data: isFootball ? matchId : { matchQxbId: matchId },
      showToast,
    },
  );
}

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
