import { useLayoutEffect, useRef } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import { sameTapMs } from "../../kit/double_tap.ts";
import { useView } from "../../kit/use_controller.tsx";
import { formatChatTimestamp } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { UserAvatarImage } from "../../ui/images/logo_images.tsx";
import { useScroll } from "../../ui/lists/scroll_area.tsx";
import { mentionLabelOf } from "./conversation_rows.ts";
import styles from "./latest_messages_card.module.css";
import { MessageCenterController } from "./message_center_controller.ts";
import { openConversationRow } from "./message_center_rows.tsx";

const mostShown = 2;

/** The newest unread conversations, for a page on which the user sees them by the way. Nothing while all are read. */
export function LatestMessagesCard() {
  const { unreadInChats, conversations } = useView(Container.find(MessageCenterController));
  const newest = conversations.filter(({ unread }) => unread > 0).slice(0, mostShown);
  useTapsKeptAway(newest.length);
  if (unreadInChats === 0) return null;
  return (
    <section className={styles.card}>
      {/* As a page: the way back leads here, and not to another main tab. */}
      <button type="button" className={styles.head} onClick={() => AppRouter.open("/messageCenter")}>
        <b>最新消息</b>
        <span className={styles.count}>{unreadInChats > 99 ? "99+" : unreadInChats}条新消息</span>
        <AppImage src="assets/images/common/arrow/arrow_right.png" width={12} />
      </button>
      {newest.map((conversation) => (
        <button
          key={`${conversation.kind}_${conversation.id}`}
          type="button"
          className={styles.row}
          onClick={() => openConversationRow(conversation)}
        >
          <UserAvatarImage src={conversation.speakerLogo} diameter={16} />
          <span className={styles.speaker}>{conversation.speaker}</span>
          <span className={styles.text}>
            <span className={styles.mention}>{mentionLabelOf(conversation)}</span>
            {conversation.lastText}
          </span>
          <time>{formatChatTimestamp(conversation.time)}</time>
        </button>
      ))}
    </section>
  );
}

/** Another number of rows moves the page under the finger: a tap on its way was meant for what stood there before. */
function useTapsKeptAway(rowCount: number): void {
  const page = useScroll().element;
  const scrollTop = page?.scrollTop; // read before the page changes
  const countBefore = useRef(rowCount);
  useLayoutEffect(() => {
    const isLookedAt = !page?.closest("[inert]"); // not while another page covers this one
    if (rowCount !== countBefore.current && isLookedAt) keepTapsAway(page!, scrollTop!);
    countBefore.current = rowCount;
  });
}

/** Unlike a cover, this holds up no finger that moves the page, and no tap on what lies above it. */
function keepTapsAway(page: HTMLElement, scrollTop: number): void {
  const ignore = (tap: Event) => {
    const hasFollowed = page.scrollTop !== scrollTop; // then what one reads has kept its place
    if (!hasFollowed) tap.stopPropagation();
  };
  page.addEventListener("click", ignore, { capture: true });
  setTimeout(() => page.removeEventListener("click", ignore, { capture: true }), sameTapMs);
}
