import { showToastMessage } from "../../kit/toast.ts";
import { showChoiceSheet } from "../../ui/dialogs/choice_sheet.tsx";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { chatTipsConfig } from "../model/chat_tips.ts";

export async function askToRecall(chat: ChatController, message: ChatMessage): Promise<void> {
  const isInTime = chat.canRecall(message); // when the user asks, however long he thinks about it
  const answer = await showChoiceSheet(["撤回"], {
    label: "撤回该条消息？",
    isQuestion: true,
    isGrave: true,
    barrierColour: "transparent", // one sees which message it is
  });
  if (!answer) return;
  if (isInTime) await chat.recall(message);
  else showToastMessage(chatTipsConfig().revokeTimeoutText);
}
