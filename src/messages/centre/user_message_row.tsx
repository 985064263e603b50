/*
 * Draws one message as a card that is a single button. The kind in `type2` chooses an icon and a
 * fallback name from a table, while the message itself brings the texts, the time, the unread dot
 * and whether there is a line that invites to details. A tap is passed to `onTap` even when that
 * line is absent.
 */
import { formatChatTimestamp } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { leadsSomewhere } from "./open_user_message.ts";
import styles from "./user_message_row.module.css";
import { isUnread, UserMessageContentType as Kind, type UserMessageModel } from "./user_messages.ts";

interface KindLook {
  name: string;
  icon: string;
}

/**
 * Completes the path of the picture: "coupon" becomes assets/images/chat/chat_coupon.png.
 */
const look = (name: string, icon: string): KindLook => ({
  name,
  icon: `assets/images/chat/chat_${icon}.png`,
});

/**
 * Typed by number because the server may send any kind, while `satisfies` makes the compiler
 * demand an entry for every known one.
 */
const looks: Record<number, KindLook> = {
  [Kind.announcement]: look("公告", "other"),
  [Kind.activity]: look("活动通知", "gift"),
  [Kind.newUser]: look("新人福利", "gift"),
  [Kind.renewal]: look("续费通知", "other"),
  [Kind.coupon]: look("优惠券", "coupon"),
  [Kind.packExpired]: look("套餐到期", "pack"),
  [Kind.packUpdate]: look("套餐更新", "pack"),
  [Kind.jihuadanUpdate]: look("计划单更新", "jihuadan"),
  [Kind.vipExpired]: look("会员到期", "vip"),
  [Kind.planUpdate]: look("方案更新", "plan"),
  [Kind.toolUpdate]: look("决策工具更新", "tool"),
  [Kind.toolExpired]: look("决策工具到期", "tool"),
  [Kind.liveStart]: look("直播开始", "live2"),
  [Kind.planReupdate]: look("方案更新", "plan"),
  [Kind.subscribeLiveStart]: look("直播间开播提醒", "live2"),
} satisfies Record<Kind, KindLook>;

export function UserMessageRow({ message, onTap }: { message: UserMessageModel; onTap: () => void }) {
  // Undefined for a kind such as 210. Then the icon is the message's `logo`, and an empty `name`
  // stays empty. For a known kind the table's icon wins over `logo`, but the message's own name
  // wins over the table's.
  const known = looks[message.type2];
  return (
    <button type="button" className={styles.card} onClick={onTap}>
      <span className={styles.head}>
        <AppImage src={known?.icon ?? message.logo} width={18} fit="contain" />
        <span className={styles.name}>{message.name || known?.name}</span>
        <time>{formatChatTimestamp(message.createTime)}</time>
      </span>
      <span className={styles.body}>
        <span className={styles.texts}>
          <b>{message.title1}</b>
          <span className={styles.more}>{message.title2}</span>
        </span>
        {isUnread(message) && <span className={styles.dot} role="img" aria-label="未读" />}
      </span>
      {leadsSomewhere(message) && (
        <span className={styles.foot}>
          查看详情
          <AppImage src="assets/images/common/arrow/arrow_right.png" width={12} />
        </span>
      )}
    </button>
  );
}
