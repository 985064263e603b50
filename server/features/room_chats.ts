/*
 * Serves the chat of the live rooms to the app and lets a demo order act as the host. The caller's
 * standing in a room decides whether its lines are given to him, and asking for them also enters
 * him in the room. An order first goes through decide, which changes the room and tells the
 * phones, and then on to the chat. The lines and standings are held by backend.roomChats, the free
 * trials by the RoomAccess passed in.
 */
import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import { RoomMessageType } from "../room_chats.ts";
import { onAir, type Room, type RoomOrder } from "../world/rooms.ts";
import { bagIdIn } from "./lucky_bags.ts";
import type { RoomAccess } from "./room_access.ts";

interface Decision extends RoomOrder {
  /** For how long it has been on air. */
  minutes?: number;
}

/** What a host does by order. */
interface HostOrder extends Decision {
  /**
   * Left out or 0, firstRoom picks the room.
   */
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
  // Standing 1 is the blocked one. chatInfo gives out the same number as userType without
  // refusing, so a blocked caller still learns how he stands.
  const mayEnter = (roomId: number, caller: Caller): void => {
    if (chats.standingOf(roomId, backend.userOf(caller)) === 1) throw new Refusal(403, "您已被拉黑");
  };

  backend.on("/plan/app-live/chatInfo", ({ id }, caller) => ({
    userType: chats.standingOf(id, backend.userOf(caller)),
    bagId: bagIdIn(backend, id),
    notice: "欢迎来到直播间！文明观赛，理性讨论，请勿发布联系方式。",
  }));
  backend.on("/plan/app-live/chatList", ({ id, chatId }, caller) => {
    // This comes before the check of the standing, so somebody blocked while inside can still
    // leave.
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
  // A guest has no userId and a line may have no toUserId; without the first test the two
  // undefined values would match. The filter makes a new array, so reverse does not turn the
  // chat's own lines round.
  backend.on("/plan/app-live/chatToList", ({ id }, caller) =>
    chats
      .linesOf(id)
      .filter(({ toUserId }) => toUserId && toUserId === caller.userId)
      .reverse(),
  );

  /** What it does with the room itself; the phones in it are told. */
  const decide = (room: Room, { minutes, ...order }: Decision): void => {
    // Going on air without minutes starts the room now. With minutes the start moves whatever the
    // status: 10 put it 600,000 ms back.
    const goesOnAir = order.status === onAir && room.status !== onAir;
    const start = backend.world.now() - (minutes ?? 0) * 60_000;
    rooms.order(room.liveId, minutes !== undefined || goesOnAir ? { ...order, start } : order);
    if (order.trialSeconds !== undefined) access.renewTrials(room);
    if (order.status === undefined || order.status === room.status) return;
    // Status 0 and status 2 both go out as a stop.
    chats.order(room.liveId, order.status === onAir ? RoomMessageType.start : RoomMessageType.stop);
  };

  backend.control(
    "POST /demo/room",
    '{"roomId": 7, "status": 1, "minutes": 10, "price": 18, "trialSeconds": 30, "mode": 2, "next": 8, "title": "…"}: what ' +
      "a host decides; status 0 announced, 1 on air (for so many minutes), 2 over; mode 1 lying, 2 upright. " +
      '"say": "…", "takeBack": 1003, "mute", "unmute", "block", "unblock": "1000001", ' +
      '"crowd": {"perSecond": 20, "seconds": 60}. Gives the room; without a "roomId" the first about a match that is on, or to come',
    ({ roomId, say, takeBack, mute, unmute, block, unblock, crowd, ...decision }: HostOrder) => {
      const room = roomId ? rooms.find(roomId) : firstRoom(rooms.all());
      if (!room) throw new Refusal(404, "直播间不存在");
      const { liveId: id, expertId: userId, expertName: userName } = room;
      decide(room, decision);
      if (say) chats.say(id, { userId, userName, userType: 2, message: say });
      if (takeBack) chats.takeBack(id, takeBack);
      if (mute ?? unmute) chats.setMuted(id, (mute ?? unmute)!, mute !== undefined);
      if (block ?? unblock) chats.setBlocked(id, (block ?? unblock)!, block !== undefined);
      // 20 a second for 60 seconds plans 1,200 lines at once, 50 ms apart, the last after 59,950
      // ms.
      if (crowd)
        for (let line = 0; line < crowd.perSecond * crowd.seconds; line++)
          backend.after((line * 1_000) / crowd.perSecond, () => chats.chatter(id));
      return rooms.find(id);
    },
  );
}

function firstRoom(rooms: Room[]): Room | undefined {
  const aboutMatches = rooms.filter(({ matchId }) => matchId > 0);
  return (
    aboutMatches.find(({ status }) => status === onAir) ?? aboutMatches.find(({ status }) => status < onAir)
  );
}
