import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import { RoomMessageType } from "../room_chats.ts";
import { onAir, type Room, type RoomOrder } from "../world/rooms.ts";
import { bagIdIn } from "./lucky_bags.ts";
import type { RoomAccess } from "./room_access.ts";

/** What a host does by order. */
interface HostOrder extends RoomOrder {
  roomId?: number;
  say?: string;
  takeBack?: number;
  mute?: string;
  unmute?: string;
  block?: string;
  unblock?: string;
  /** So many lines a second are written for so many seconds. */
  crowd?: { perSecond: number; seconds: number };
}

export function roomChatEndpoints(backend: Backend, access: RoomAccess): void {
  const { rooms } = backend.world;
  const chats = backend.roomChats;
  const mayEnter = (roomId: number, caller: Caller): void => {
    if (chats.standingOf(roomId, backend.userOf(caller)) === 1) throw new Refusal(403, "您已被拉黑");
  };

  backend.on("/plan/app-live/chatInfo", ({ id }, caller) => ({
    userType: chats.standingOf(id, backend.userOf(caller)),
    bagId: bagIdIn(backend, id),
    notice: "欢迎来到直播间！文明观赛，理性讨论，请勿发布联系方式。",
  }));
  backend.on("/plan/app-live/chatList", ({ id, chatId }, caller) => {
    if (chatId < 0) return backend.leaveRoom(caller, id);
    mayEnter(id, caller);
    backend.enterRoom(caller, id);
    const user = backend.userOf(caller);
    if (user)
      chats.say(
        id,
        { type: RoomMessageType.enter, userId: user.id, userName: user.name, message: "进入直播间" },
        { isKept: false },
      );
    return chats.linesOf(id);
  });
  backend.on("/plan/app-live/chatToList", ({ id }, caller) =>
    chats
      .linesOf(id)
      .filter(({ toUserId }) => toUserId && toUserId === caller.userId)
      .reverse(),
  );

  backend.control(
    "POST /demo/room",
    '{"roomId": 7, "status": 1, "price": 18, "trialSeconds": 30, "mode": 2, "next": 8, "title": "…"}: what a host decides; ' +
      'status 0 announced, 1 on air, 2 over; mode 1 lying, 2 upright. "say": "…", "takeBack": 1003, "mute", "unmute", ' +
      '"block", "unblock": "1000001", "crowd": {"perSecond": 20, "seconds": 60}. Gives the room; without a "roomId" the ' +
      "first that is on air, or about to be",
    ({ roomId, say, takeBack, mute, unmute, block, unblock, crowd, ...decided }: HostOrder) => {
      const before = roomId ? rooms.find(roomId) : firstRoom(rooms.all());
      if (!before) throw new Refusal(404, "直播间不存在");
      const id = before.liveId;
      rooms.order(id, decided);
      if (decided.trialSeconds !== undefined) access.renewTrials(before);
      if (decided.status !== undefined && decided.status !== before.status)
        chats.order(id, decided.status === onAir ? RoomMessageType.start : RoomMessageType.stop);
      const { expertId: userId, expertName: userName } = before;
      if (say) chats.say(id, { userId, userName, userType: 2, message: say });
      if (takeBack) chats.takeBack(id, takeBack);
      if (mute ?? unmute) chats.setMuted(id, (mute ?? unmute)!, mute !== undefined);
      if (block ?? unblock) chats.setBlocked(id, (block ?? unblock)!, block !== undefined);
      if (crowd)
        for (let line = 0; line < crowd.perSecond * crowd.seconds; line++)
          backend.after((line * 1_000) / crowd.perSecond, () => chats.chatter(id));
      return rooms.find(id);
    },
  );
}

const firstRoom = (rooms: Room[]) =>
  rooms.find(({ status }) => status === onAir) ?? rooms.find(({ status }) => status < onAir) ?? rooms[0];
