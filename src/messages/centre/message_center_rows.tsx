import { memo, type ReactNode } from "react";
import { MentionType } from "../../chat/model/mentions.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { openGroupChat, openServiceChat, openUserMessages } from "../../pages/chat_pages.ts";
import { formatChatTimestamp } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import type { UserMessageHomeItem } from "./conversation_models.ts";
import { type ConversationListItem, conversationKey, mentionLabelOf } from "./conversation_rows.ts";
import type { MessageCenterController } from "./message_center_controller.ts";
import styles from "./message_center_rows.module.css";
import { categoryOf } from "./user_messages.ts";

/** The kinds of notices, then the conversations. */
export const MessageCenterItemView = ({ centre }: { centre: MessageCenterController }) => (
  <div className={styles.list}>
    {centre.isIncomplete && (
      <button type="button" className={styles.incomplete} onClick={() => centre.refresh()}>
        消息加载失败，请检查网络或登录状态后重试
      </button>
    )}
    {centre.categories.rows.map((category) => (
      <CategoryRow key={category.type1} category={category} />
    ))}
    <ListRows items={centre.conversations} rowKey={conversationKey}>
      {(conversation) => <ConversationRow conversation={conversation} />}
    </ListRows>
  </div>
);

const CategoryRow = memo(({ category }: { category: UserMessageHomeItem }) => (
  <MessageRow
    avatar={category.logo.trim() || categoryOf(category.type1).icon}
    title={category.name}
    text={category.msgTitle}
    time={category.msgTime}
    unread={category.num}
    onTap={() => openUserMessages({ type: category.type1 })}
  />
));

const ConversationRow = memo(({ conversation }: { conversation: ConversationListItem }) => {
  const { logo, title, lastText, time, unread, isDedicated } = conversation;
  const mention = mentionLabelOf(conversation, ": ");
  return (
    <MessageRow
      avatar={logo}
      title={title}
      text={
        <>
          {mention && <span className={styles.mention}>{mention}</span>}
          {lastText}
        </>
      }
      time={time}
      unread={unread}
      isDedicated={isDedicated}
      onTap={() => openConversationRow(conversation)}
    />
  );
});

export function openConversationRow(conversation: ConversationListItem): unknown {
  const { kind, id, pageTitle, kefuId, isAt } = conversation;
  if (kind === "group") {
    if (id < 1) return showToastMessage("群组数据异常，请稍后再试");
    return openGroupChat({ groupId: id, showAtBannerOnEntry: isAt === MentionType.members });
  }
  if (id < 1) return showToastMessage("客服服务异常，请稍后再试");
  return openServiceChat({ serviceId: id, pageTitle, kefuId });
}

interface MessageRowProps {
  avatar: string;
  title: string;
  text: ReactNode;
  time: string;
  unread: number;
  /** Shows the service that looks after this user. */
  isDedicated?: boolean;
  onTap: () => void;
}

const MessageRow = ({ avatar, title, text, time, unread, isDedicated = false, onTap }: MessageRowProps) => (
  <button type="button" className={styles.row} onClick={onTap}>
    <span className={styles.avatar} data-dedicated={isDedicated}>
      {avatar && <AppImage src={avatar} width={44} radius={22} />}
    </span>
    <span className={styles.texts}>
      <span className={styles.title}>
        {title}
        {isDedicated && <span className={styles.tag}>专属客服</span>}
      </span>
      <span className={styles.text}>{text}</span>
    </span>
    <span className={styles.side}>
      <time>{formatChatTimestamp(time)}</time>
      {unread > 0 && <UnreadPill count={unread} />}
    </span>
  </button>
);

const UnreadPill = ({ count }: { count: number }) => (
  <span className={styles.unread} role="img" aria-label={`${count}条未读`}>
    {count > 99 ? "99+" : count}
  </span>
);
