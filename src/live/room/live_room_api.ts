import { decimal, type Infer, listOf, record, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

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
  /** 1 while it is on air. */
  status: decimal,
});
export type LiveInfoModel = Infer<typeof LiveInfoModel>;

export const LiveApi = {
  /** The rooms that are on air or about to be; without a filter, all of them. */
  fetchRoomList: (filter: { type?: number; sportsId?: number } = {}) =>
    AppNetwork.post("/plan/app-live/roomList", {
      model: listOf(LiveInfoModel),
      data: filter,
      showToast: false,
      encrypted: false,
    }),
};
