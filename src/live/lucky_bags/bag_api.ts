import { optional } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ChatBagModel } from "./bag_models.ts";

export const fetchBag = (bagId: number) =>
  AppNetwork.post("/plan/app-live/bagInfo", {
    model: optional(ChatBagModel),
    data: { bagId },
    encrypted: false,
    showToast: false,
  });

export const joinBag = (bagId: number) =>
  AppNetwork.post("/plan/app-live/bagJoin", { data: { bagId }, encrypted: false });

export const receiveBagPrize = (bagId: number) =>
  AppNetwork.post("/plan/app-live/bagReceivePrize", { data: { bagId }, encrypted: false });
