import { unchangedEnds } from "../../core/unchanged_ends.ts";
import type { ChatMessageContentType } from "../model/message_codes.ts";

/** A message as both kinds of chats show it. */
export interface ChatMessage {
  id: number;
  type: ChatMessageContentType;
  content: string;
  /** In milliseconds. */
  time: number | null;
  isMine: boolean;
  /** Who wrote it, when it wasn't the user. */
  writer: Writer;
  isRecalled: boolean;
  /** Not written by anybody: `content` stands in the middle. */
  isNotice: boolean;
  /** This version of the app has nothing to show for it. */
  isHidden: boolean;
  mentionsMe: boolean;
}

export interface Writer {
  /** The user's id, or that of the member of the staff. */
  id: string;
  name: string;
  avatar: string;
  /** In a group: see `ChatGroupSendRoleType`. */
  role: number | null;
}

export const unknownContentText = "[未知消息类型,请升级客户端后查看]";

export const recallNotice = ({ isMine, writer }: Pick<ChatMessage, "isMine" | "writer">): string =>
  isMine ? "你撤回了一条消息" : `"${writer.name.trim() || "有用户"}"撤回了一条消息`;

const labelledAfterMs = 300_000;

/**
 * Which messages stand below their time: those that came more than five minutes after the last such one. Notices show
 * none. What has been decided stays, or rows would jump when older ones come.
 */
export class TimeLabels {
  private readonly decided = new Map<number, boolean>();
  private seen: readonly ChatMessage[] = [];

  isAbove({ id }: ChatMessage): boolean {
    return this.decided.get(id) ?? false;
  }

  follow(messages: readonly ChatMessage[]): void {
    const { decided } = this;
    const { start, end } = unchangedEnds(this.seen, messages);
    this.seen = messages;
    let last = messages.slice(0, start).findLast((message) => this.isAbove(message))?.time ?? null;
    for (const { id, time, isNotice, isHidden } of messages.slice(start, messages.length - end)) {
      if (isNotice || isHidden) continue;
      if (!decided.has(id))
        decided.set(id, time !== null && (last === null || time - last > labelledAfterMs));
      if (decided.get(id)) last = time;
    }
  }
}
