import { decimal, type Infer, int, listOf, optional, record, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** The status of a room during the broadcast: 0 before it, more after it. */
export const onAir = 1;

/** A live room in lists and on the page of its match. */
export const LiveInfoModel = record({
  liveId: decimal,
  title: text,
  expertId: text,
  expertName: text,
  expertLogo: text,
  sportsId: decimal,
  matchId: decimal,
  hot: decimal,
  /** See `onAir`. */
  status: decimal,
});
export type LiveInfoModel = Infer<typeof LiveInfoModel>;

/** A live room for those who are in it. */
export const LiveRoomDetailModel = record({
  liveId: int,
  expertId: text,
  expertName: text,
  expertLogo: text,
  title: text,
  slogan: text,
  startTime: text,
  /** See `onAir`. */
  status: int,
  /** 1 when the picture is wider than high. */
  mode: int,
  url: text,
  /** In place of `url`, when there is one. */
  url2: text,
  /** 1 when this user may watch, 2 during a free trial. */
  watch: int,
});
export type LiveRoomDetailModel = Infer<typeof LiveRoomDetailModel>;

export const LiveApi = {
  /** By its own id, or by the expert whose room it is. A user who waits for it is told when it can't be had. */
  fetchRoom(
    { liveId, expertId }: { liveId: number; expertId: string },
    { isAwaited = false }: { isAwaited?: boolean } = {},
  ) {
    const request = {
      model: optional(LiveRoomDetailModel),
      data: liveId < 1 ? { expertId } : { id: liveId, expertId },
      showToast: isAwaited,
      encrypted: false,
    };
    return isAwaited
      ? AppNetwork.submit("/plan/app-live/room", request)
      : AppNetwork.post("/plan/app-live/room", request);
  },

  /** The rooms that are on air or about to be; without a filter, all of them. */
  fetchRoomList: (filter: { type?: number; sportsId?: number } = {}) =>
    AppNetwork.post("/plan/app-live/roomList", {
      model: listOf(LiveInfoModel),
      data: filter,
      showToast: false,
      encrypted: false,
    }),
};
