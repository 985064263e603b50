/*
 * Lets callers enter and leave live rooms, read the lines and write their own, and adds lines that
 * no caller typed: answers to questions and talk in occupied rooms. All lines go through the
 * shared room chats, which also know the standing of a user in a room. Standing 1 keeps him from
 * entering, and anything above 0 from writing. A timer that renews itself drives the talk, and it
 * starts as soon as the endpoints are registered.
 */
import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import { isVip } from "../library.ts";
import { type RoomChats, RoomMessageType } from "../room_chats.ts";
import type { User } from "../users.ts";
import { onAir, type Room } from "../world/rooms.ts";
import { bagIdIn } from "./lucky_bags.ts";

const answerMs = 2_500;
const lookMs = 3_000;

/** What is written in live rooms. */
export function liveChatEndpoints(backend: Backend): void {
  const { world, roomChats: chats } = backend;
  /** Who is in which room: everybody there hears once that he has come. */
  const viewers = new Set<string>();
  const mayEnter = (roomId: number, caller: Caller): void => {
    if (chats.standingOf(roomId, backend.userOf(caller)) === 1) throw new Refusal(403, "您已被拉黑");
  };

  backend.on("/plan/app-live/chatInfo", ({ id }, caller) => ({
    userType: chats.standingOf(id, backend.userOf(caller)),
    bagId: bagIdIn(backend, id),
    notice: "欢迎来到直播间！文明观赛，理性讨论，请勿发布联系方式。",
  }));
  backend.on("/plan/app-live/chatList", ({ id, chatId }, caller) => {
    const user = backend.userOf(caller);
    // Such as `901 1000001`. Callers without a user share a key ending in `undefined`, but it is
    // never added, since only users are announced.
    const viewer = `${id} ${user?.id}`;
    // A negative `chatId` means leaving. Forgetting the viewer lets his next visit be announced
    // again, while repeated requests during one visit stay quiet.
    if (chatId < 0) {
      viewers.delete(viewer);
      return backend.leaveRoom(caller, id);
    }
    mayEnter(id, caller);
    backend.enterRoom(caller, id);
    if (user && !viewers.has(viewer)) {
      viewers.add(viewer);
      chats.say(
        id,
        { type: RoomMessageType.enter, userId: user.id, userName: user.name, message: "进入直播间" },
        { isKept: false },
      );
    }
    return chats.linesOf(id);
  });
  // The first test drops lines addressed to nobody, which could otherwise match a caller without a
  // user. `reverse` works in place, but only on the copy that `filter` made.
  backend.on("/plan/app-live/chatToList", ({ id }, caller) =>
    chats
      .linesOf(id)
      .filter(({ toUserId }) => toUserId && toUserId === caller.userId)
      .reverse(),
  );
  // A question is recognised by its very last character, `?` or `？`: `主队能赢吗？` is answered after
  // 2.5 seconds, while a mark followed by a space is not. The line itself is said first, so the
  // answer stands below it.
  backend.on("/plan/app-live/chat", ({ id, message }: { id: number; message: string }, caller) => {
    const user = backend.member(caller);
    const room = world.rooms.find(id);
    if (!room) throw new Refusal(404, "直播间不存在");
    if (chats.standingOf(id, user) > 0) throw new Refusal(403, "您已被禁言");
    chats.say(id, { ...writer(user, world.now()), message });
    // Hosts answer questions.
    if (/[?？]$/.test(message))
      backend.after(answerMs, () => void mention(chats, room, user, "好问题，稍后详细说！"));
  });
  chatter(backend);
}

/** Where somebody watches, others write by themselves. */
function chatter(backend: Backend): void {
  const { world, roomChats: chats } = backend;
  let isSilent = false;
  // The next look is booked before the work, so an error while writing in one room does not end
  // the chain. When silenced, the loop gets an empty list but the timer goes on, and talk can
  // resume at the next look, about three seconds later at most.
  const look = () => {
    backend.after(lookMs, look);
    for (const id of isSilent ? [] : backend.enteredRooms())
      if (world.rooms.find(id)?.status === onAir && chats.isTalkative(id)) chats.chatter(id);
  };
  look();
  backend.control(
    "POST /demo/chatter",
    '{"isSilent": true}: in live rooms nobody writes by himself, until {"isSilent": false}',
    (order) => {
      isSilent = order.isSilent;
    },
  );
}

/**
 * The type is 1 for a VIP and 0 for others, judged at `now`, so lines written after the membership
 * ends carry 0. Hosts have 2.
 */
const writer = (user: User, now: number) => ({
  userId: user.id,
  userName: user.name,
  userLogo: user.avatar,
  userType: Number(isVip(user, now)),
});

/** As the writer of a line. */
export const hostOf = ({ expertId, expertName, expertLogo }: Room) => ({
  userId: expertId,
  userName: expertName,
  userLogo: expertLogo,
  userType: 2,
});

/** The host answers somebody. */
export const mention = (chats: RoomChats, room: Room, to: User, message: string) =>
  chats.say(room.liveId, {
    ...hostOf(room),
    type: RoomMessageType.mention,
    toUserId: to.id,
    toUserName: to.name,
    message,
  });
