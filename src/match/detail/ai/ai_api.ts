import { bool, rowsOf } from "../../../core/json/schema.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";
import { AiModuleModel } from "../../../expert/plans/models/ai_models.ts";

export const AiApi = {
  fetchMatchAi: (matchId: number) =>
    AppNetwork.post("/ai/app/matchAi", {
      model: rowsOf(AiModuleModel),
      data: { matchId },
      encrypted: false,
    }),

  /** Takes one of the free unlocks that a VIP has each day. */
  unlockWithVip: (aiId: number) =>
    AppNetwork.post("/ai/app-ai-order/orderAct", { model: bool, data: { activity: "vip", aiId } }),
};
