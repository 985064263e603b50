import { anyAsText, type Infer, int, optional, record, rowsOf, text } from "../../core/json/schema.ts";
import { FootballStatus, isInPlay } from "../../core/match_status.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { LiveInfoModel } from "../../live/room/live_room_api.ts";

/** A football match that many follow today. */
export const HotMatchModel = record({
  id: int,
  leagueName: text,
  /** The minute of play while it is in play. */
  matchTime: text,
  /** When it begins. */
  matchDate: text,
  status: anyAsText,
  homeName: text,
  homeLogo: text,
  homeScore: optional(anyAsText),
  guestName: text,
  guestLogo: text,
  guestScore: optional(anyAsText),
  planCntShow: anyAsText,
  /** Where experts talk about it. */
  roomList: rowsOf(LiveInfoModel),
});
export type HotMatchModel = Infer<typeof HotMatchModel>;

export const fetchHotMatches = () =>
  AppNetwork.post("/match/app-fb-do/hotList", {
    model: rowsOf(HotMatchModel, ({ id }) => id),
    encrypted: false,
    showToast: false,
  });

const codeOf = ({ status }: HotMatchModel) => Number(status);

export const isHotMatchOn = (match: HotMatchModel): boolean => isInPlay(FootballStatus, codeOf(match));

/** What is over or was called off is hot no more. */
export const isAheadOrInPlay = (match: HotMatchModel): boolean =>
  codeOf(match) === FootballStatus.notStarted || isHotMatchOn(match);
