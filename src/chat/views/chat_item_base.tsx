import type { ReactNode } from "react";
import { useUserService } from "../../account/user_service.ts";
import { useLongPress } from "../../ui/controls/use_long_press.ts";
import { OptionalImage } from "../../ui/images/optional_image.tsx";
import type { ChatMessage, Writer } from "../conversation/chat_message.ts";
import { chatMessageTimeLabel } from "../model/chat_time.ts";
import styles from "./chat_item_base.module.css";
import { GroupRoleBadge } from "./group_role_badge.tsx";

interface ChatItemBaseProps {
  message: ChatMessage;
  /** Whether it stands below its time. */
  isLabelled: boolean;
  /** In a group a long press on somebody's picture mentions him. */
  onMention?: (writer: Writer) => void;
  /** As wide as a card, whatever it holds. */
  isWide?: boolean;
  /** Leaves the line of the time free where there is none. */
  keepsTimeLine?: boolean;
  children: ReactNode;
}

/** The frame of every message: its time, who wrote it, and what it holds. */
export function ChatItemBase({
  message,
  isLabelled,
  onMention,
  isWide = false,
  keepsTimeLine = false,
  children,
}: ChatItemBaseProps) {
  const { user } = useUserService();
  const { isMine, time, writer } = message;
  const { name = "", avatar = "" } = isMine ? (user ?? {}) : writer;
  const label = isLabelled && time !== null && chatMessageTimeLabel(time);
  const pressOfAvatar = useLongPress(!isMine && onMention ? () => onMention(writer) : undefined);
  return (
    <div className={styles.item} data-mine={isMine} data-message={message.id}>
      {(label || keepsTimeLine) && <time>{label}</time>}
      <div className={styles.row}>
        <span className={styles.avatar} {...pressOfAvatar}>
          <OptionalImage src={avatar} />
        </span>
        <div className={`${styles.content} ${isWide ? styles.wide : ""}`}>
          <p className={styles.writer}>
            <span>{name}</span>
            <GroupRoleBadge role={writer.role} />
          </p>
          {children}
        </div>
      </div>
    </div>
  );
}

/** A line that nobody wrote, or what is left of a recalled message. */
export const ChatRevokedNotice = ({ text }: { text: string }) => <p className={styles.notice}>{text}</p>;
