import type { ReactNode } from "react";
import { useView } from "../../kit/use_controller.tsx";
import { hideKeyboard } from "../../platform/keyboard.ts";
import { LoadedPagesView } from "../../ui/page_states/loaded_pages_view.tsx";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage, Writer } from "../conversation/chat_message.ts";
import { chatMessagePreviewText } from "../model/message_preview.ts";
import styles from "./chat_message_list.module.css";
import { ChatMessageRow } from "./chat_message_row.tsx";

interface ChatMessageListProps {
  chat: ChatController;
  /** Above the first message, and in place of messages when there are none. */
  greeting?: ReactNode;
  onMention?: (writer: Writer) => void;
  /** Lies over the messages. */
  children?: ReactNode;
}

export function ChatMessageList({ chat, greeting, onMention, children }: ChatMessageListProps) {
  const { messages, scroll, times } = useView(chat, "list");
  const leaveInput = () => {
    hideKeyboard();
    chat.togglePanel(false);
  };
  return (
    // biome-ignore lint/a11y: a keyboard leaves the field by itself
    <div className={styles.list} onClick={leaveInput}>
      <LoadedPagesView of={messages} scroll={scroll} className={styles.rows} emptyView={greeting}>
        {(message, index) => (
          <>
            {index === 0 && greeting}
            <ChatMessageRow
              chat={chat}
              message={message}
              isLabelled={times.isAbove(message)}
              onMention={onMention}
            />
          </>
        )}
      </LoadedPagesView>
      {children}
      <p className={styles.spoken} role="status">
        {spokenText(messages.rows)}
      </p>
      {messages.unseen > 0 && (
        <button type="button" className={styles.unseen} onClick={() => scroll.toNewest()}>
          {messages.unseen}条新消息
        </button>
      )}
    </div>
  );
}

/** A screen reader says what the others write as it comes. */
function spokenText(messages: readonly ChatMessage[]): string {
  const newest = messages.findLast(({ isMine, isHidden }) => !isMine && !isHidden);
  if (!newest || newest.isRecalled) return "";
  return `${newest.writer.name} ${chatMessagePreviewText(newest.content, newest.type)}`;
}
