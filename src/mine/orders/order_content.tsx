/*
 * Picks the lines that describe a purchase, by the kind of the order. The purchase records arrive
 * unchecked, so values are turned into text or numbers here before the card bodies, partly shared
 * with the chat, get them. Matches are parsed in full, and a failure there costs only this panel,
 * not the card.
 */
import {
  ChatPackCardView,
  ChatPlanCardView,
  NoticeExpiryBody,
  NoticeRewardBody,
} from "../../chat/cards/bought_bodies.tsx";
import { IssuePlanContent } from "../../chat/cards/picked_matches.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import styles from "./order_card.module.css";
import { type MyOrderEntity, orderTypeOf, purchaseOf } from "./order_models.ts";

/** What was bought, in a few lines. */
export function OrderDetailPanel({ order }: { order: MyOrderEntity }) {
  const content = contentOf(order);
  // `contentOf` may give null, false or undefined, for an unknown kind or a plan without matches.
  // The wrapper is then left out too, so no empty box remains.
  return content && <div className={styles.content}>{content}</div>;
}

/**
 * Null and undefined become an empty text instead of the words "null" and "undefined".
 */
const textOf = (value: unknown): string => String(value ?? "");

function contentOf(order: MyOrderEntity) {
  switch (orderTypeOf(order.type)) {
    case "plan":
      return matchesOf(purchaseOf(order, "plan"));
    case "vmodel":
      return <ModelLine model={purchaseOf(order, order.model ? "model" : "ai")} />;
    case "planlist":
      return matchesOf(purchaseOf(order, "planList"), true);
    case "pack":
      return <ChatPackCardView title={textOf(purchaseOf(order, "pack").title)} endTime={order.endTime} />;
    case "vip":
      return (
        <NoticeExpiryBody typeName={textOf(purchaseOf(order, "vip").typeName)} endTime={order.endTime} />
      );
    case "gift": {
      const { name, num } = purchaseOf(order, "gift");
      // A count of "3" becomes 3; a missing or unreadable one becomes 0 rather than NaN.
      return <NoticeRewardBody name={textOf(name)} num={Number(num) || 0} />;
    }
    case "liveroom":
      return <RoomLine room={purchaseOf(order, "room")} />;
  }
}

/**
 * Serves single plans and plan lists alike; `isIssue` tells the card view which of the two it
 * draws.
 */
function matchesOf(purchase: Record<string, unknown>, isIssue = false) {
  try {
    // Only `matchList` is handed to the parser, so the other members of the purchase can't make it
    // fail.
    const { matchList } = IssuePlanContent.fromJson({ matchList: purchase.matchList });
    return matchList.length > 0 && <ChatPlanCardView matches={matchList} isIssue={isIssue} />;
  } catch {
    return null; // the rest of the order can still be read
  }
}

/** Which model, and about which match. */
const ModelLine = ({ model: { name, matchName } }: { model: Record<string, unknown> }) => (
  <p className={styles.model}>
    {textOf(name)}
    {!!matchName && <span>{textOf(matchName)}</span>}
  </p>
);

/**
 * The position is the room's status: 1 gives "直播中", the same value with which `openOrderTarget`
 * lets a tap through. A status outside the list leaves the text empty.
 */
const roomStates = ["未开始", "直播中", "已结束"];

function RoomLine({ room }: { room: Record<string, unknown> }) {
  // Both times go through the same format. The start is shown as it comes out, the end only if its
  // text isn't empty.
  const [start, end] = [room.startTime, room.endTime].map((time) =>
    formatDateWithToday(textOf(time), "yyyy-MM-dd HH:mm"),
  );
  return (
    <p className={styles.room}>
      {start}
      {end && ` 至 ${end}`}
      <span>{roomStates[Number(room.status)]}</span>
    </p>
  );
}
