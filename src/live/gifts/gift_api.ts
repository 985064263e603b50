import { rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { LiveGiftModel, LiveGiftRankEntry } from "./gift_models.ts";

/** For the backend, a live room is one of the scenes where gifts are given. */
const liveRoom = 1;

/** The code of an order that costs more than the user has. */
export const balanceTooLow = 1002;

export const LiveGiftApi = {
  fetchGifts: () =>
    AppNetwork.post("/user/app-gift/list", {
      model: rowsOf(LiveGiftModel, ({ id }) => id),
      encrypted: false,
    }),

  fetchUserRank: (roomId: number) =>
    AppNetwork.post("/user/app-gift/userRank", {
      model: rowsOf(LiveGiftRankEntry),
      data: { sceneId: roomId, sceneType: liveRoom },
      encrypted: false,
    }),

  /** Pays a gift from the user's diamonds. Whoever orders tells the user how it ended. */
  orderGift: (giftId: number, roomId: number) =>
    AppNetwork.post("/user/app-gift/order", {
      data: { sceneId: roomId, giftId, giftNum: 1, sceneType: liveRoom },
      encrypted: false,
      showToast: false,
    }),
};
