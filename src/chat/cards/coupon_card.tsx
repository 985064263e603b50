/*
 * Draws the coupon of a chat message and lets the user claim it. The card object comes from
 * `useCard` and holds the loading state; until it has a coupon, `CardState` stands in its place. A
 * successful claim is then sent to the chat, and the face redraws itself while the coupon can
 * still be claimed, as its text depends on the clock.
 */
import { useEffect, useState } from "react";
import { CouponContentType, couponUnit } from "../../account/coupons/coupon_models.ts";
import { openMyCoupons } from "../../pages/wallet_pages.ts";
import { DashedLinePainter } from "../../ui/lists/dividers.tsx";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { CardState } from "./card_state.tsx";
import { ChatCoupon, type ChatCouponItem, ChatCouponStatus, statusOf, statusText } from "./chat_coupon.ts";
import styles from "./coupon_card.module.css";
import { useCard } from "./use_card.ts";

/** A coupon to be taken; a tap beside the button leads to all that the user has. */
export function ChatCouponCard({ chat, message }: { chat: ChatController; message: ChatMessage }) {
  const card = useCard(chat, message, (message) => new ChatCoupon(message));
  const { state, data: coupon } = card.loaded;
  if (!coupon) return <CardState state={state} onRetry={() => card.loaded.load()} />;
  const claim = async () => {
    // `claim` gives false for a refused, repeated or expired claim, so the chat hears only of
    // coupons that the user really got.
    if (await card.claim()) await chat.sendCoupon(coupon.id);
  };
  // The button that leads to the user's coupons is a sibling of the face and not its parent, since
  // HTML allows no button inside another.
  return (
    <div className={styles.card}>
      <button
        type="button"
        className={styles.below}
        aria-label="查看我的优惠券"
        onClick={() => openMyCoupons()}
      />
      <Face coupon={coupon} onClaim={claim} />
      <div className={styles.line}>
        <DashedLinePainter thickness={0.5} gap={3} colour="#bbbbbb" />
      </div>
      <p className={styles.guide}>
        <span>{coupon.guide}</span>
        {coupon.expertAcName && <span>{coupon.expertAcName}</span>}
      </p>
    </div>
  );
}

/**
 * Any other status, such as expired, falls back to 已过期 at the button.
 */
const claimLabels: Record<number, string> = {
  [ChatCouponStatus.claimable]: "领取",
  [ChatCouponStatus.claimed]: "已领取",
};
const refreshMs = 5_000;

function Face({ coupon, onClaim }: { coupon: ChatCouponItem; onClaim: () => void }) {
  const { type, name, p1, p2 } = coupon;
  // Taken from the clock as well as from the backend's status, so button and text turn to expired
  // together, at the latest one redraw after the end.
  const status = statusOf(coupon);
  useRedrawEvery(refreshMs, status === ChatCouponStatus.claimable);
  const value = faceValue(p1, type);
  // Longer values get smaller type to fit: "100" is drawn at 28, "1000" at 24 and "10000" at 20.
  return (
    <div className={styles.face}>
      <b className={styles.value} style={{ fontSize: value.length > 4 ? 20 : value.length === 4 ? 24 : 28 }}>
        {value}
        <small>{couponUnit(type)}</small>
      </b>
      <span className={styles.name}>{name}</span>
      <span className={styles.least}>{p2 && `满${p2}钻可用`}</span>
      <span className={styles.status}>{statusText(coupon)}</span>
      <button type="button" className={styles.claim} data-status={status} onClick={onClaim}>
        {claimLabels[status] ?? "已过期"}
      </button>
    </div>
  );
}

/** A discount comes in tenths of the price, as 折 counts them; diamonds are whole. */
function faceValue(p1: string, type: number): string {
  // Empty or unreadable text becomes 0 and is shown as nothing. A discount of "8.5" stays as it
  // is, while "49.6" diamonds become "50".
  const value = Number(p1) || 0;
  return value === 0 ? "" : String(type === CouponContentType.discount ? value : Math.round(value));
}

/**
 * The state's value is never read; setting a new time merely forces a render. When `isNeeded`
 * turns false, the effect's cleanup stops the timer.
 */
function useRedrawEvery(ms: number, isNeeded: boolean): void {
  const [, setNow] = useState(0);
  useEffect(() => {
    if (!isNeeded) return;
    const timer = setInterval(() => setNow(Date.now()), ms);
    return () => clearInterval(timer);
  }, [ms, isNeeded]);
}
