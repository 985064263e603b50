import { anyAsText, type Infer, listOf, record } from "../../core/json/schema.ts";
import type { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** A source of a match's video, and no live room. */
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
    encrypted: false,
    showToast: false, // it comes again every 30 seconds
  });
