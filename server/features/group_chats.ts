/*
 * Runs the group chats in memory: lists, history, read marks, sending, recalling, and control
 * orders that stage messages or change a group. All handlers work on the one array of groups and
 * change its objects in place. A new message goes through say, which stores it and then pushes a
 * row to each member; messageRow shapes that row for replies and pushes alike. What a user has
 * read is kept apart, with the user, and groupRow derives the unread count from it.
 */
import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import { groupFrame } from "../frames.ts";
import { type User, userPart } from "../users.ts";
import { timeText } from "../world/days.ts";
import {
  firstGroups,
  type Group,
  type GroupMessage,
  type Member,
  memberOf,
  pastOf,
  Role,
  system,
} from "./chat_groups.ts";
import { historyPageSize, idAfter, isOld, type Line, LineType, recallTag, text } from "./chat_lines.ts";
import { groupJoining } from "./group_joining.ts";

/** Of each group the last message that the user has read. */
const readOf = userPart("group_reads", () => ({ upTo: new Map<number, number>() }));

const answerMs = 1_500;
/**
 * Serves as mentionType and as isAt: 0 is nobody, 1 is somebody by name, 2 is everybody.
 */
const everybody = 2;

/** Groups in which the demo's users and some others talk. */
export function groupChatEndpoints(backend: Backend): void {
  const groups = firstGroups(backend.users.records.users, backend.world);

  // The id may come as a number or as text, since Number makes "501" and 501 the same. Callers
  // needn't check the result, because an unknown group throws.
  const findGroup = (id: unknown): Group => {
    const group = groups.find((other) => other.id === Number(id));
    if (!group) throw new Refusal(404, "群聊不存在");
    return group;
  };
  /** The group and what the caller is in it. */
  const placeOf = (id: unknown, caller: Caller) => {
    const user = backend.member(caller);
    const group = findGroup(id);
    const member = group.members.find((other) => other.id === user.id);
    if (!member) throw new Refusal(403, "您不在该群聊中");
    // Writes the user's current name and avatar into the stored member. Messages sent from here
    // hold that same object as their sender, so their rows show the new name too.
    return { user, group, member: Object.assign(member, { name: user.name, avatar: user.avatar }) };
  };

  // The row is built anew for each member because isAt depends on the reader. The time is in whole
  // seconds here, where messageRow gives text. A caller can pass a tag that differs from the
  // stored one, as a recall does.
  const push = (group: Group, message: GroupMessage, tag = message.tag) => {
    for (const { id } of group.members) {
      const row = { ...messageRow(group, message, id), tag, createTime: Math.floor(message.time / 1_000) };
      backend.push({ userId: id }, groupFrame(group.id, row));
    }
  };
  const say = (group: Group, sender: Member, line: Line & Partial<GroupMessage>): GroupMessage => {
    // Looks at the last message of every group, not just this one, because a recall finds its
    // message by id without naming the group. An empty group counts as 0.
    const newest = Math.max(...groups.map(({ messages }) => messages.at(-1)?.id ?? 0));
    // The line is spread last, so its mentions replace the empty default.
    const message = { id: idAfter(newest), time: Date.now(), sender, mentions: [], ...line };
    group.messages.push(message);
    push(group, message);
    return message;
  };

  /** Those who belong to the demo answer when they are asked. */
  const answer = (group: Group, { sender, mentions, content }: GroupMessage) => {
    // Picks a mentioned member who isn't among the backend's users, so no words are put into a
    // real user's mouth. If there is none, a text ending in a question mark, plain or full-width,
    // is answered by the last member. Answers go through say directly and so don't set off further
    // answers.
    const asked = group.members.find(({ id }) => mentions.includes(id) && !backend.users.find(id));
    if (asked) say(group, asked, { ...text(`@${sender.name} 在的，你说`), mentions: [sender.id] });
    else if (/[?？]$/.test(content)) say(group, group.members.at(-1)!, text("同问"));
  };

  backend.on("/cs/app-group/list", (_, caller) => {
    const user = backend.member(caller);
    return groups
      .filter(({ members }) => members.some(({ id }) => id === user.id))
      .map((group) => groupRow(group, user));
  });

  backend.on("/cs/app-group/info", ({ groupDialogId }, caller) => {
    const { group } = placeOf(groupDialogId, caller);
    return {
      groupDialogDto: {
        id: group.id,
        name: group.name,
        logo: "",
        status: group.isDisbanded ? 0 : 1,
        memberStatus: 1,
        mute: Number(group.isMuted ?? false),
        maxNum: group.most,
      },
      memberList: group.members.map(({ id, name, avatar, role, isMuted = false }) => ({
        memberId: id,
        memberName: name,
        memberAvatar: avatar,
        role,
        mute: Number(isMuted),
      })),
      notice: group.notice,
      maxNum: group.most,
    };
  });

  backend.on("/cs/app-group/history", ({ groupDialogId, minId }, caller) => {
    const { user, group } = placeOf(groupDialogId, caller);
    // A minId of 0 asks for the newest page, another value for what came before it. With ids 1 to
    // 5 and a page of 2, minId 4 gives 2 and 3, oldest first.
    const older = group.messages.filter(({ id }) => minId === 0 || id < minId);
    return older.slice(-historyPageSize).map((message) => messageRow(group, message, user.id));
  });

  backend.on("/cs/app-group/read", ({ groupDialogId, detailId }, caller) => {
    const { upTo } = readOf(backend.member(caller));
    // Group 0 means all groups. The mark doesn't move back: with 40 read, a detailId of 30 leaves
    // 40. Without a detailId the last message counts as read.
    for (const { id, messages } of groupDialogId === 0 ? groups : [findGroup(groupDialogId)])
      upTo.set(id, Math.max(upTo.get(id) ?? 0, detailId || (messages.at(-1)?.id ?? 0)));
  });

  backend.on("/cs/app-group/send", ({ dialogId, type, content, mentionType, mentions = "" }, caller) => {
    const { user, group, member } = placeOf(dialogId, caller);
    if (group.isDisbanded) throw new Refusal(400, "该群已解散");
    // A mute of the member himself holds for any role, but a muted group silences only plain
    // members.
    if (member.isMuted || (group.isMuted && member.role === Role.member))
      throw new Refusal(400, "您已被禁言");
    if (String(content).trim() === "") throw new Refusal(400, "消息内容不能为空");
    // The ids come as one text with commas. Splitting an empty text gives one empty piece, which
    // the filter drops; otherwise the message would count as mentioning somebody.
    const ids = mentionType === everybody ? "everybody" : String(mentions).split(",").filter(Boolean);
    const message = say(group, member, { type, content, mentions: ids });
    // The answer comes later, so the sender gets the reply to his own request first.
    backend.after(answerMs, () => answer(group, message));
    return messageRow(group, message, user.id);
  });

  backend.on("/cs/app-group/revokeMessage", (messageId: number, caller) => {
    const user = backend.member(caller);
    // Id and sender must both fit, so somebody else's message is refused just like one that
    // doesn't exist.
    const isMeant = ({ id, sender }: GroupMessage) => id === messageId && sender.id === user.id;
    const group = groups.find(({ messages }) => messages.some(isMeant));
    const message = group?.messages.find(isMeant);
    if (!group || !message) throw new Refusal(404, "消息不存在");
    if (isOld(message)) throw new Refusal(400, "消息发送时间过长，无法撤回");
    // The message stays in its place and is only marked. This must come before the push, whose row
    // reads the mark; the recall tag goes out with that row but isn't stored.
    message.isRecalled = true;
    push(group, message, recallTag);
  });

  // Joining uses the same lookup, so new members enter the very groups that are served here.
  groupJoining(backend, findGroup);

  backend.control(
    "POST /demo/group_message",
    '{"groupId": 501, "text": "开球了", "mentions": ["1000001"], "times": 1, "everyMs": 0}: somebody writes in a group; ' +
      '"mentions": "everybody" calls all, "tag": 13 makes it a notice',
    ({ groupId = 501, text: content = "开球了", mentions = [], times = 1, everyMs = 0, tag }) => {
      const group = findGroup(groupId);
      // A tag makes it a notice from the system without mentions; otherwise the last member
      // writes.
      const line = tag ? { type: LineType.groupNotice, content, tag } : { ...text(content), mentions };
      const sender = tag ? system : group.members.at(-1)!;
      // The messages are spaced by their index: 3 times with everyMs 500 come after 0, 500 and
      // 1000 ms.
      for (let index = 0; index < times; index++)
        backend.after(index * everyMs, () => say(group, sender, line));
    },
  );
  backend.control(
    "POST /demo/group",
    '{"groupId": 501, "history": 10000, "isMuted": true, "mutes": "1000001", "adds": "1000003"}: changes a group',
    ({ groupId = 501, history, mutes, adds, ...changes }) => {
      // What isn't named in the parameters is copied onto the group as it stands, such as isMuted
      // or isDisbanded. The history number is kept out and replaces the messages with that many
      // made-up ones.
      const group = Object.assign(findGroup(groupId), changes);
      if (history) group.messages = pastOf(backend.world, group, history);
      for (const member of group.members) if (member.id === mutes) member.isMuted = true;
      const added = backend.users.find(String(adds));
      if (added) group.members.push(memberOf(added));
    },
  );
}

const mentionsIn = ({ mentions }: GroupMessage, userId: string): number =>
  mentions === "everybody" ? everybody : Number(mentions.includes(userId));

/**
 * Only isAt depends on the reader. A call to everybody shows in mentionType and leaves memberIds
 * empty.
 */
function messageRow(group: Group, message: GroupMessage, readerId: string) {
  const { sender, mentions, isRecalled = false } = message;
  return {
    id: message.id,
    type: message.type,
    content: message.content,
    createTime: timeText(message.time),
    groupDialogId: group.id,
    groupDialogName: group.name,
    sender: sender.id,
    senderName: sender.name,
    senderAvatar: sender.avatar,
    senderRole: sender.role,
    isRevoke: isRecalled,
    isAt: mentionsIn(message, readerId),
    mentionType: mentions === "everybody" ? everybody : Number(mentions.length > 0),
    memberIds: mentions === "everybody" ? "" : mentions.join(","),
    ...(message.tag && { tag: message.tag }),
  };
}

function groupRow(group: Group, user: User) {
  const { upTo } = readOf(user);
  // A user without a mark starts three messages behind: with ids 1 to 10 the mark is 7, leaving 8,
  // 9 and 10. With three or fewer messages it is 0.
  const read = upTo.get(group.id) ?? group.messages.at(-4)?.id ?? 0;
  // Stored at once, since otherwise the starting point would move along with each new message and
  // the count couldn't grow past three.
  upTo.set(group.id, read);
  const unread = group.messages.filter(({ id, sender }) => id > read && sender.id !== user.id);
  // The latest unread mention decides what the list shows, even if an earlier one was of another
  // kind.
  const mention = unread.findLast((message) => mentionsIn(message, user.id) > 0);
  const last = group.messages.at(-1);
  return {
    id: group.id,
    name: group.name,
    logo: "",
    status: group.isDisbanded ? 0 : 1,
    memberStatus: 1,
    unReadCnt: unread.length,
    isAt: mention ? mentionsIn(mention, user.id) : 0,
    userIdAt: mention?.mentions === "everybody" ? mention.sender.name : "",
    ...(last && {
      content: last.content,
      contentType: last.type,
      contentTime: timeText(last.time),
      detailId: last.id,
      isRevoke: last.isRecalled ?? false,
    }),
  };
}
