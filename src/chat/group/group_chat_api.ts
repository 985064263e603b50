/*
 * Holds the requests that a group chat makes: history, record, sending, the read mark and taking a
 * message back. Where the caller needs what comes back, the request names a model for it.
 */
import { optional, rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ChatGroupMessageModel, GroupChatInfo } from "../model/group_message.ts";
import type { ChatRequestSendType } from "../model/message_codes.ts";

/** The messages before `minId`; the newest for 0. */
export const fetchGroupHistory = (groupDialogId: number, minId: number) =>
  AppNetwork.post("/cs/app-group/history", {
    model: rowsOf(ChatGroupMessageModel),
    data: { groupDialogId, minId },
    encrypted: false,
  });

export const fetchGroupInfo = (groupDialogId: number) =>
  AppNetwork.post("/cs/app-group/info", { model: GroupChatInfo, data: { groupDialogId }, encrypted: false });

/**
 * `mentionType` and `mentions` belong together: `GroupChatController.send` sets both when members
 * are mentioned and leaves out both otherwise.
 */
interface GroupMessageToSend {
  dialogId: number;
  content: string;
  type: ChatRequestSendType;
  mentionType?: number;
  /** The ids of those who are mentioned, with commas between them. */
  mentions?: string;
}

/**
 * The reply may carry no message, hence `optional`; the controller's `send` passes such an empty
 * value on unconverted.
 */
export const sendGroupMessage = (message: GroupMessageToSend) =>
  AppNetwork.post("/cs/app-group/send", {
    model: optional(ChatGroupMessageModel),
    data: message,
    encrypted: false,
  });

/** The user has read up to this message. */
export const readGroup = (groupDialogId: number, detailId: number) =>
  AppNetwork.post("/cs/app-group/read", { data: { groupDialogId, detailId }, encrypted: false });

/**
 * The body is the bare id, not an object as in the other requests.
 */
export const revokeGroupMessage = (id: number) =>
  AppNetwork.post("/cs/app-group/revokeMessage", { data: id, encrypted: false });
