/*
 * Draws one order as a card: the seller, a tag for the kind, what was bought, the facts of
 * payment, and the earlier orders it renews. A button for the whole card lies under the content,
 * and the seller, the renewal and the history have buttons of their own. The kind from
 * `orderTypeOf` decides which of these parts appear, and details are read through `purchaseOf`,
 * which gives an empty record when there are none.
 */
import { useState } from "react";
import { openExpert } from "../../pages/expert_pages.ts";
import { openPackPurchase } from "../../pages/plan_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { openOrderTarget } from "./open_order.ts";
import styles from "./order_card.module.css";
import { OrderDetailPanel } from "./order_content.tsx";
import { OrderFacts } from "./order_facts.tsx";
import { type MyOrderEntity, type OrderType, orderKinds, orderTypeOf, purchaseOf } from "./order_models.ts";
import { PlanResultTag } from "./plan_result_tag.tsx";

interface MyOrderCardProps {
  order: MyOrderEntity;
  /** In place of opening what was bought. */
  onOpen?: () => unknown;
}

/**
 * The default opens the target of the very order that is drawn. The points page passes its own
 * `onOpen`, which replaces this default entirely.
 */
export function MyOrderCard({ order, onOpen = () => openOrderTarget(order) }: MyOrderCardProps) {
  return (
    <article className={styles.card}>
      {/* Below everything else on the card that can be tapped. */}
      <button type="button" className={styles.open} aria-label={`查看${order.name}`} onClick={onOpen} />
      <header className={styles.header}>
        <Seller order={order} />
        <OrderKindTags order={order} />
      </header>
      <OrderDetailPanel order={order} />
      <OrderFacts order={order} />
      {order.historyList.length > 0 && <History order={order} />}
    </article>
  );
}

/**
 * For these kinds `order.id` is passed on as an expert's id. A kind added here gets a seller that
 * can be tapped, so its `id` must be an expert's as well.
 */
const soldByExperts: readonly OrderType[] = ["plan", "pack", "planlist", "gift", "liveroom"];

function Seller({ order }: { order: MyOrderEntity }) {
  const who = (
    <>
      <ExpertAvatarImage src={order.logo} diameter={22} />
      <span className={styles.name}>{order.name}</span>
      <AppImage src="assets/images/common/arrow/arrow_right.png" width={16} />
    </>
  );
  // Other kinds, such as "vip" and "vmodel", show the same content without a button, since there
  // is no expert page to open.
  if (!soldByExperts.includes(orderTypeOf(order.type))) return <div className={styles.seller}>{who}</div>;
  return (
    <button type="button" className={styles.seller} onClick={() => openExpert({ expertId: order.id })}>
      {who}
    </button>
  );
}

function OrderKindTags({ order }: { order: MyOrderEntity }) {
  // A plan shows its result, a pack a button to renew, and a plan list its issue, with "--" when
  // the number is missing. The label follows in each case; for "all" it is empty.
  const type = orderTypeOf(order.type);
  return (
    <div className={styles.kind}>
      {type === "plan" && <PlanResultTag status={String(purchaseOf(order, "plan").planStatus ?? "")} />}
      {type === "pack" && (
        <button type="button" className={styles.renew} onClick={() => renew(order)}>
          续订
        </button>
      )}
      {type === "planlist" && <span>第{String(purchaseOf(order, "planList").issue ?? "--")}期</span>}
      {orderKinds[type].label}
    </div>
  );
}

/**
 * Reads the same `pack` record that `openOrderTarget` uses, but leads to the purchase instead of
 * the pack itself.
 */
const renew = (order: MyOrderEntity) => openPackPurchase(openPackPurchase.read(purchaseOf(order, "pack")));

/** The orders that this one renews, folded away at first. */
function History({ order }: { order: MyOrderEntity }) {
  // Each card keeps its own state, so unfolding one history leaves the others folded.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      {isOpen &&
        order.historyList.map((past, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: what was paid for is never left out
          <div key={index} className={styles.past}>
            <OrderFacts order={past} />
          </div>
        ))}
      <button type="button" className={styles.toggle} aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        {isOpen ? "收起" : "历史订单"}
        <AppImage className={styles.arrow} src="assets/images/common/arrow/arrow_up.png" width={10} />
      </button>
    </>
  );
}
