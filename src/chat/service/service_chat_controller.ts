import { parseIntOrZero } from "../../core/json/schema.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Unasked } from "../../kit/unasked.ts";
import type { ServiceChatArguments } from "../../pages/chat_pages.ts";
import type { BuyParams } from "../../pages/plan_pages.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { ChatCoupon } from "../cards/chat_coupon.ts";
import { ChatController, type Outgoing } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { ChatDialogMessage, platformService } from "../model/dialog_message.ts";
import {
  ChatMessageContentType,
  ChatMessageSendType,
  ChatMessageSystemType,
} from "../model/message_codes.ts";
import { fetchDialogPage, readDialog, revokeMessage, sendDialogMessage } from "./chat_api.ts";
import { chatMessageFromDialog } from "./chat_message_from_dialog.ts";
import { chatSourceOf } from "./chat_source.ts";

/** So long the backend may take until another service has the conversation. */
const transferMs = 1_000;

/** A conversation with a customer service. */
export class ServiceChatController extends ChatController {
  /** 0 until the history has come: what is sent names it. */
  private dialogId = 0;
  /** Above the first message of a conversation that began here: one that goes on from another has greeted the user. */
  greeting = "";

  constructor(private readonly opened: Required<ServiceChatArguments>) {
    super({ kind: "service", id: opened.serviceId });
  }

  override onInit(): void {
    super.onInit();
    this.own(
      AppSocketClient.on(SocketEventType.chatMessage, ChatDialogMessage, (message, dialogId) => {
        if (this.isOfThis(message, dialogId)) this.hear(message);
      }),
    );
  }

  override buyParamsFor(kefuId: number): BuyParams {
    return { ...this.opened.tj, ...super.buyParamsFor(kefuId) };
  }

  protected override async fetchBefore(id: number): Promise<ApiResponse<readonly ChatMessage[]>> {
    const reply = await fetchDialogPage(this.conversation.id, id);
    if (reply.success) {
      const { dialogId, parentId, list } = reply.data;
      this.dialogId = dialogId;
      if (id === 0 && list.length === 0 && parentId < 1) this.greeting = "您好，在线客服为您服务~";
    }
    return ApiResponse.map(reply, ({ list }) => list.map(chatMessageFromDialog));
  }

  protected override async send({ type, content }: Outgoing): Promise<ApiResponse<ChatMessage | null>> {
    if (this.dialogId === 0) await this.messages.load();
    if (this.dialogId === 0) return ApiResponse.failed(-1, "there is no dialog yet");
    const { kefuId, from, sourceData } = this.opened;
    const reply = await sendDialogMessage({
      content,
      dialogId: this.dialogId,
      type,
      source: chatSourceOf(from),
      ...(kefuId > 0 && { kefuId }),
      ...(sourceData !== "" && { sourceData }),
    });
    return ApiResponse.map(reply, (sent) => sent && chatMessageFromDialog(sent));
  }

  protected override callBack = revokeMessage;
  protected override markRead = readDialog;

  private isOfThis({ serviceId }: ChatDialogMessage, dialogId: string): boolean {
    return this.dialogId === 0 ? serviceId === this.conversation.id : dialogId === String(this.dialogId);
  }

  private hear(message: ChatDialogMessage): void {
    if (message.tag === ChatMessageSystemType.recall) this.showRecalled(message.id);
    else this.messages.add(chatMessageFromDialog(message));
    if (message.send === ChatMessageSendType.userToKf && message.type === ChatMessageContentType.coupon)
      ChatCoupon.showTaken(this.kept, parseIntOrZero(message.content));
    const isTransfer =
      message.send === ChatMessageSendType.systemToUser && message.tag === ChatMessageSystemType.transfer;
    if (!isTransfer) return;
    this.moveTo(message.serviceId || platformService);
    this.after(transferMs, () => Unasked.run(() => this.messages.load())); // which tells the new dialog
  }
}
