import { type ChatMessage, unknownContentText } from "../conversation/chat_message.ts";
import { chatTimeOf } from "../model/chat_time.ts";
import type { ChatDialogMessage } from "../model/dialog_message.ts";
import { parseMentionContent } from "../model/mentions.ts";
import { ChatMessageContentType, ChatMessageSendType, chatContentTypeOf } from "../model/message_codes.ts";

const { userToKf, kfToUser, notice, systemToUser } = ChatMessageSendType;
const knownSenders: readonly number[] = Object.values(ChatMessageSendType);

export function chatMessageFromDialog(message: ChatDialogMessage): ChatMessage {
  const { id, send, kefuId, kefuName, kefuLogo, isRevoke } = message;
  const type = chatContentTypeOf(message.type);
  const isUnknown = type === ChatMessageContentType.unknown && !isRevoke;
  return {
    id,
    ...(isUnknown
      ? { type: ChatMessageContentType.text, content: unknownContentText }
      : { type, content: contentOf(message) }),
    time: chatTimeOf(message.createTime)?.getTime() ?? null,
    isMine: send === userToKf,
    writer: { id: String(kefuId), name: kefuName, avatar: kefuLogo, role: null },
    isRecalled: isRevoke,
    isNotice: send === notice || send === systemToUser,
    isHidden: !knownSenders.includes(send) || (isUnknown && send !== kfToUser),
    mentionsMe: false,
  };
}

const contentOf = ({ type, content }: ChatDialogMessage): string =>
  chatContentTypeOf(type) === ChatMessageContentType.text ? parseMentionContent(content).text : content;
