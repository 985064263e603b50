import { optional } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ChatDialogMessage, ChatDialogPage } from "../model/dialog_message.ts";
import type { ChatRequestSendType } from "../model/message_codes.ts";

/** The messages before `minId`; the newest for 0. */
export const fetchDialogPage = (serviceId: number, minId: number) =>
  AppNetwork.post("/cs/app-dialog/list", {
    model: ChatDialogPage,
    data: { minId, serviceId },
    encrypted: false,
  });

/** The user has read up to this message. */
export const readDialog = (detailId: number) =>
  AppNetwork.post("/cs/app-dialog/read", { data: { detailId }, encrypted: false });

interface DialogMessageToSend {
  content: string;
  dialogId: number;
  type: ChatRequestSendType;
  /** From where the conversation was opened: see `ChatSourceType`. */
  source: number;
  /** The member of the staff for whom the message is. */
  kefuId?: number;
  sourceData?: string;
}

export const sendDialogMessage = (message: DialogMessageToSend) =>
  AppNetwork.post("/cs/app-dialog/send", {
    model: optional(ChatDialogMessage),
    data: message,
    encrypted: false,
  });

export const revokeMessage = (id: number) =>
  AppNetwork.post("/cs/app-dialog/revokeMessage", { data: id, encrypted: false });
