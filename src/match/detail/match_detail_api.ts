import { anyAsText, type Infer, record, rowsOf } from "../../core/json/schema.ts";
import type { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** A source of a match's own video: no live room, in which an expert talks. */
export const MatchLiveRoomModel = record({
  name: anyAsText,
  /** The picture shown until it plays. */
  image: anyAsText,
  url: anyAsText,
});
export type MatchLiveRoomModel = Infer<typeof MatchLiveRoomModel>;

export const fetchMatchVideos = (sport: MatchSportsType, matchId: number) =>
  AppNetwork.post("/info/info-video-do/list", {
    model: rowsOf(MatchLiveRoomModel),
    data: { matchId, sportsId: sport },
    encrypted: false,
  });
