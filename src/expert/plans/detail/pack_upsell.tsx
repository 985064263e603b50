/*
 * Suggests a pack in a dialog after a single plan was paid for, and leads to its payment if the
 * user agrees. The caller learns at once whether a pack is offered, while the dialog goes on by
 * itself.
 */
import { useDiamondUnit } from "../../../pay/diamond_unit.ts";
import { askUser } from "../../../ui/dialogs/ask_user.ts";
import { formatDecimal2 } from "../../../ui/format/numbers.ts";
import { BoughtContent } from "../bought_content.ts";
import type { ExpertPackModel } from "../models/pack_models.ts";
import styles from "./pack_upsell.module.css";
import type { PlanDetailController } from "./plan_detail_controller.ts";

/** Offers a pack of the expert whose plan was just paid for. Gives whether there is one. */
export function offerPackOnLeave(controller: PlanDetailController): boolean {
  // Cleared before the search, so the mark is gone even when no pack is found.
  controller.purchased = false;
  const pack = controller.plan?.packList.find(
    (one) => !BoughtContent.holdsPack(one) && one.price > 0 && one.day > 0,
  );
  // Without a plan `pack` is undefined, and an id of 0 also counts as no pack.
  if (!pack || pack.id === 0) return false;
  // Not awaited, since the caller needs its answer before the user has given theirs.
  void offer(pack, controller);
  return true;
}

async function offer(pack: ExpertPackModel, controller: PlanDetailController): Promise<void> {
  const agrees = await askUser({
    look: "card",
    title: "该专家包月更优惠",
    cancelText: "我知道了",
    confirmText: "前往查看",
    extra: <PackPrice pack={pack} />,
  });
  if (agrees) await controller.openPackPay(pack.id);
}

function PackPrice({ pack: { title, price, day } }: { pack: ExpertPackModel }) {
  return (
    <div className={styles.pack}>
      <span>{title || "套餐"}</span>
      <strong>
        {formatDecimal2(price)}
        {useDiamondUnit()}/{day}天
      </strong>
    </div>
  );
}
