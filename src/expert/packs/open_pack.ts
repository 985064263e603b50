import { AppRouter } from "../../core/navigation/app_router.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { type BuyParams, openPack, openPackPurchase } from "../../pages/plan_pages.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { packDetail } from "../plans/plan_api.ts";
import { hasUpdates } from "./pack_terms.ts";

/** Opens the page that fits the pack: what is written for its holders, or where it is sold. */
export function openPackByType(
  pack: Pick<ExpertPackModel, "id" | "type">,
  buyParams: BuyParams = {},
): Promise<unknown> {
  const open = pack.type !== null && hasUpdates(pack) ? openPack : openPackPurchase;
  return open({ packId: pack.id, buyParams });
}

/** The pack with this id, about which nothing else is known. */
export async function openPackById(packId: number): Promise<void> {
  const isStillHere = AppRouter.markPlaceForPage();
  const reply = await showLoadingWhile(packDetail(packId));
  if (!isStillHere()) return;
  if (reply.data) void openPackByType(reply.data);
  else if (reply.success) showToastMessage("套餐不存在");
  else showFailure(reply);
}
