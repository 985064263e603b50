import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { showToastMessage } from "../../kit/toast.ts";
import type { PickedImage } from "../../media/photo_util.tsx";
import type { GroupChatArguments } from "../../pages/chat_pages.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { ChatController, type Outgoing } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { KeptChats } from "../conversation/kept_chats.ts";
import { insertMention } from "../conversation/mention_ranges.ts";
import { chatTipsConfig } from "../model/chat_tips.ts";
import { ChatGroupMessageModel, type GroupMemberModel } from "../model/group_message.ts";
import { MentionType, mentionContentText } from "../model/mentions.ts";
import { ChatGroupSendRoleType, ChatMessageSystemType, ChatRequestSendType } from "../model/message_codes.ts";
import { chatMessageFromGroup, pastChatMessageFromGroup } from "./chat_message_from_group.ts";
import {
  fetchGroupHistory,
  fetchGroupInfo,
  readGroup,
  revokeGroupMessage,
  sendGroupMessage,
} from "./group_chat_api.ts";

/** Notices after which the group isn't what it was. */
const changesOfGroup: readonly number[] = [
  ChatMessageSystemType.groupCreate,
  ChatMessageSystemType.inviteUser,
  ChatMessageSystemType.deleteMember,
  ChatMessageSystemType.quitGroup,
  ChatMessageSystemType.groupDisable,
  ChatMessageSystemType.groupUpdate,
  ChatMessageSystemType.groupMuteMember,
  ChatMessageSystemType.groupShut,
];

/** So many pages back a mention is looked for. */
const mostPages = 6;
/** About there, in points below the list's upper edge: one also sees what a mention answers. */
const middleOfList = 300;

export class GroupChatController extends ChatController {
  readonly info = this.own(
    new Loaded(
      () => fetchGroupInfo(this.conversation.id),
      () => this.notify(),
    ),
  );
  /** The message that mentions the user, while he is offered to go there. */
  offeredMention: number | null = null;

  constructor(private readonly opened: Required<GroupChatArguments>) {
    super({ kind: "group", id: opened.groupId });
  }

  override onInit(): void {
    super.onInit();
    this.own(
      AppSocketClient.on(SocketEventType.groupMessage, ChatGroupMessageModel, (message, groupId) => {
        if ((message.groupDialogId || Number(groupId)) === this.conversation.id) this.hear(message);
      }),
    );
    if (this.opened.scrollToAtMessageOnEntry || this.opened.showAtBannerOnEntry) void this.goToMention();
  }

  get name(): string {
    return this.info.data?.groupDialogDto.name ?? "";
  }
  get logo(): string {
    return this.info.data?.groupDialogDto.logo ?? "";
  }
  get groupId(): number {
    return this.conversation.id;
  }
  /** How many members the group can have; 0 when nobody says. */
  get most(): number {
    return this.info.data?.groupDialogDto.maxNum || (this.info.data?.maxNum ?? 0);
  }
  get members(): readonly GroupMemberModel[] {
    return this.info.data?.memberList ?? [];
  }
  get notice(): string {
    return (this.info.data?.groupDialogDto.notice || this.info.data?.notice || "").trim();
  }
  get isNoticeShown(): boolean {
    return this.notice !== "" && this.notice !== this.kept.closedNotice;
  }

  closeNotice(): void {
    Container.find(KeptChats).closeNotice(this.kept, this.notice);
    this.notify("list");
  }

  /** The group, or the user's place in it, has ended. */
  get isOver(): boolean {
    const { status = null, memberStatus = null } = this.info.data?.groupDialogDto ?? {};
    return status === 0 || memberStatus === 0;
  }

  /** Why the user may not write; empty when he may. */
  get muteText(): string {
    const { isEveryGroupMuted, mutedText, personMutedText } = chatTipsConfig();
    const everybodyText = mutedText || "当前所有群成员全员禁言";
    if (isEveryGroupMuted) return everybodyText;
    if (this.members.find(({ memberId }) => memberId === Session.userId)?.mute === 1)
      return personMutedText || "您已被禁言";
    return this.info.data?.groupDialogDto.mute === 1 ? everybodyText : "";
  }

  /** Those whom the user can mention. */
  get others(): readonly GroupMemberModel[] {
    return this.members.filter(({ memberId }) => memberId !== "" && memberId !== Session.userId);
  }

  override async sendText(): Promise<void> {
    if (this.kept.sending.isRunning) showToastMessage("发送过于频繁，请稍后");
    else await super.sendText();
  }

  /** Nobody has to pick a picture again because something else is on its way. */
  override async sendImage(image: PickedImage): Promise<void> {
    await this.kept.sending.runInTurn(() => super.sendImage(image));
  }

  /** Mentions a member where the user is writing, or in place of the "@" that he has typed. */
  mention(
    { memberId, memberName: name }: Pick<GroupMemberModel, "memberId" | "memberName">,
    at?: number,
  ): void {
    if (memberId.trim() === "" || name.trim() === "") return;
    const { draft, field } = this;
    const { selectionStart = draft.text.length, selectionEnd = draft.text.length } = field ?? {};
    const isTyped = at !== undefined && draft.text[at] === "@";
    const place = isTyped ? { start: at, end: at + 1 } : { start: selectionStart, end: selectionEnd };
    const { text, mentions, caret } = insertMention(draft, { memberId, name }, place);
    draft.write(text, mentions);
    if (!field) return;
    field.value = text; // the caret has its place before React comes to it
    field.focus();
    field.setSelectionRange(caret, caret);
  }

  protected override outgoingText(text: string): Outgoing {
    const ids = [...new Set(this.draft.mentions.map(({ memberId }) => memberId.trim()))];
    if (ids.length === 0) return super.outgoingText(text);
    return { type: ChatRequestSendType.mention, content: mentionContentText(text), mentions: ids };
  }

  protected override async fetchBefore(id: number): Promise<ApiResponse<readonly ChatMessage[]>> {
    const isNewest = id === 0; // a notice of what has changed may have been missed, too
    if (isNewest || !this.info.isCurrent) void this.info.load(); // its loss doesn't hold up the messages
    const reply = await fetchGroupHistory(this.conversation.id, id);
    return ApiResponse.map(reply, (messages) => messages.map(pastChatMessageFromGroup));
  }

  protected override async send(message: Outgoing): Promise<ApiResponse<ChatMessage | null>> {
    const { type, content, mentions } = message;
    const reply = await sendGroupMessage({
      dialogId: this.conversation.id,
      content,
      type,
      ...(mentions.length > 0 && { mentionType: MentionType.members, mentions: mentions.join(",") }),
    });
    return ApiResponse.map(reply, (sent) => sent && chatMessageFromGroup(sent));
  }

  protected override callBack = revokeGroupMessage;
  protected override markRead = (id: number) => readGroup(this.conversation.id, id);

  private hear(message: ChatGroupMessageModel): void {
    if (message.tag === ChatMessageSystemType.recall) this.showRecalled(message.id);
    else this.messages.add(chatMessageFromGroup(message));
    if (message.senderRole === ChatGroupSendRoleType.system && changesOfGroup.includes(message.tag))
      void this.info.load();
  }

  showMention(id: number): void {
    this.offeredMention = null;
    this.scroll.toRow(id, middleOfList);
    this.notify("list");
  }

  private async goToMention(): Promise<void> {
    const id = await this.findMention();
    if (id === null || this.isClosed) return;
    if (this.opened.scrollToAtMessageOnEntry) return this.showMention(id);
    this.offeredMention = id;
    this.notify("list");
  }

  /** The message that the chat was opened for, else the newest that mentions the user. */
  private async findMention(): Promise<number | null> {
    const { messages, opened } = this;
    await this.opening;
    for (let page = 0; page < mostPages && !this.isClosed; page++) {
      const meant =
        messages.rows.find(({ id }) => id === opened.focusAtMessageId) ??
        messages.rows.findLast(({ isMine, mentionsMe }) => !isMine && mentionsMe);
      if (meant) return meant.id;
      if (["noMore", "failed"].includes(messages.refresher.footer)) return null;
      await messages.loadOlder();
    }
    return null;
  }
}
