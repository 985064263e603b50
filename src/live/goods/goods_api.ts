/*
 * Posts a bare room or expert id, unencrypted, and reads either reply as a map from label to
 * goods.
 */
import { AppNetwork } from "../../core/net/api_client.ts";
import { GoodsByLabel } from "./goods_models.ts";

export const fetchGoodsOfRoom = (roomId: number) =>
  AppNetwork.post("/plan/app-live/shopListByLabel", { model: GoodsByLabel, data: roomId, encrypted: false });

export const fetchGoodsOfExpert = (expertId: string) =>
  AppNetwork.post("/plan/app-live/shopListByExpert", {
    model: GoodsByLabel,
    data: expertId,
    encrypted: false,
  });
