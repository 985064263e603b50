/*
 * Draws one chat message as a row, or as nothing. Flags on the message are settled first: a hidden
 * one draws nothing, and a notice or a recalled one draws a single notice. Only then does the
 * content type pick the card, which stands inside ChatItemBase; the props that the row doesn't use
 * itself pass through to that frame.
 */
import { memo, type ReactElement } from "react";
import { ChatCouponCard } from "../cards/coupon_card.tsx";
import { ChatLinkCard } from "../cards/link_card.tsx";
import { ChatOrderCardView } from "../cards/order_card_view.tsx";
import type { ChatController } from "../conversation/chat_controller.ts";
import { type ChatMessage, recallNotice, type Writer } from "../conversation/chat_message.ts";
import { ChatMessageContentType } from "../model/message_codes.ts";
import { askToRecall } from "./ask_to_recall.ts";
import { ChatImageItem } from "./chat_image_item.tsx";
import { ChatItemBase, ChatRevokedNotice } from "./chat_item_base.tsx";
import { ChatMessageItem } from "./chat_message_item.tsx";

interface ChatMessageRowProps {
  chat: ChatController;
  message: ChatMessage;
  isLabelled: boolean;
  onMention?: (writer: Writer) => void;
}

/**
 * memo compares the props by identity, so a parent's redraw reaches the row only when one of them
 * is another value; an onMention created anew on each render would undo that.
 */
export const ChatMessageRow = memo((props: ChatMessageRowProps): ReactElement | null => {
  const { chat, message, ...frame } = props;
  const { type, content, isMine, isHidden, isNotice, isRecalled } = message;
  if (isHidden) return null;
  // Comes before the recall check, so a message with both flags shows its own content.
  if (isNotice) return <ChatRevokedNotice text={content} />;
  if (isRecalled) return <ChatRevokedNotice text={recallNotice(message)} />;
  // Undefined for messages of others, so recall is offered on the user's own; of the cards below,
  // the text and image ones take it.
  const onLongPress = isMine ? () => askToRecall(chat, message) : undefined;
  switch (type) {
    case ChatMessageContentType.text:
      return (
        <ChatItemBase message={message} {...frame} keepsTimeLine>
          <ChatMessageItem text={content} onLongPress={onLongPress} />
        </ChatItemBase>
      );
    case ChatMessageContentType.image:
      return (
        <ChatItemBase message={message} {...frame}>
          <ChatImageItem chat={chat} message={message} onLongPress={onLongPress} />
        </ChatItemBase>
      );
    case ChatMessageContentType.orderPlan:
    case ChatMessageContentType.orderPack:
    case ChatMessageContentType.orderPlanlist:
    case ChatMessageContentType.mutiPlan:
      return (
        <ChatItemBase message={message} {...frame} isWide>
          <ChatOrderCardView chat={chat} message={message} />
        </ChatItemBase>
      );
    case ChatMessageContentType.coupon:
      return (
        <ChatItemBase message={message} {...frame} isWide>
          <ChatCouponCard chat={chat} message={message} />
        </ChatItemBase>
      );
    case ChatMessageContentType.customLink:
      return (
        <ChatItemBase message={message} {...frame}>
          <ChatLinkCard content={content} />
        </ChatItemBase>
      );
    case ChatMessageContentType.unknown:
      return null;
  }
});
