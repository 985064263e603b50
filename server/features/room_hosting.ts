/*
 * Lets orders play the host of a live room and serves the texts he has pinned. One control changes
 * the room and its chat, the other does things for the viewers, and nearly all of it reaches the
 * phones as chat lines. Pinned texts are also stored in the tips list, which the app reads back
 * through tipList. An order for a room that is not found is refused before anything is done. The
 * RoomAccess passed in is needed because new trial seconds must also restart the trials that have
 * begun.
 */
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { RoomMessageType } from "../room_chats.ts";
import { timeText } from "../world/days.ts";
import { findExpert } from "../world/experts.ts";
import { findGift } from "../world/gifts.ts";
import { portraitOf } from "../world/pictures.ts";
import { onAir, type Room, type RoomOrder } from "../world/rooms.ts";
import { hostOf, mention } from "./live_chat.ts";
import { goodsOf } from "./live_goods.ts";
import type { RoomAccess } from "./room_access.ts";

interface Tip {
  id: number;
  roomId: number;
  message: string;
  /** Epoch milliseconds. */
  time: number;
}

interface Decision extends RoomOrder {
  /** For how long it has been on air. */
  minutes?: number;
}

/** What a host orders about the room and its chat. */
interface RoomControl extends Decision {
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

/** What a host does for the viewers, by order. */
interface HostOrder {
  roomId: number;
  tip?: string;
  mention?: { userId: string; message: string };
  show?: "plan" | "pack";
  hint?: "gift" | "service" | "cart";
  hintText?: string;
  /** Some viewer gives something. */
  gift?: { id: number; count?: number };
}

/**
 * The number is sent as the type of the chat line, so the hint "cart" goes out as type 8.
 */
const hintTypes = { gift: 6, service: 7, cart: 8 };

/** What hosts do in their live rooms, by order. */
export function roomHosting(backend: Backend, access: RoomAccess): void {
  const { world, roomChats: chats } = backend;
  const { rooms } = world;
  // One list serves all rooms, in the order of pinning; tipList picks by roomId and turns the
  // result round, so the newest comes first.
  const tips: Tip[] = [];

  backend.on("/plan/app-live/tipList", ({ data }: { data: number }) =>
    tips
      .filter(({ roomId }) => roomId === data)
      .map(({ time, ...tip }) => ({ ...tip, createTime: timeText(time) }))
      .reverse(),
  );

  const pin = (roomId: number, message: string) => {
    // The length plus one is a fresh id because nothing is taken out of the list. Numbers run
    // across rooms: after two tips in room 901, the first in 902 gets 3.
    tips.push({ id: tips.length + 1, roomId, message, time: Date.now() });
    chats.say(roomId, { type: RoomMessageType.tip, message }, { isKept: false });
  };
  const show = (room: Room, kind: "plan" | "pack") => {
    // The goods come in groups, which are laid end to end. They are asked for without a user,
    // since the line goes to the whole room.
    const goods = Object.values(goodsOf(findExpert(room.expertId), { user: null, world })).flat();
    // The kind does three jobs: it is the key looked for in the goods, the part that is sent as
    // JSON, and the name of the message type. The first match is shown.
    const item = goods.find((other) => kind in other);
    if (!item) throw new Refusal(404, "没有可展示的商品");
    const message = JSON.stringify((item as Record<string, unknown>)[kind]);
    chats.say(room.liveId, { ...hostOf(room), type: RoomMessageType[kind], message }, { isKept: false });
  };

  /** What concerns the room itself; the phones in it are told. */
  const decide = (room: Room, { minutes, ...order }: Decision): void => {
    // Minutes move the start even if the status stays: 10 put it 600,000 ms before now. Without
    // them the start is set only when the room goes on air, so an order for the price alone leaves
    // it as it was.
    const goesOnAir = order.status === onAir && room.status !== onAir;
    const start = world.now() - (minutes ?? 0) * 60_000;
    rooms.order(room.liveId, minutes !== undefined || goesOnAir ? { ...order, start } : order);
    // The test is for undefined, so 0 renews as well. Forgetting when the trials began gives
    // somebody whose 30 seconds were over the full new time.
    if (order.trialSeconds !== undefined) access.renewTrials(room);
    // A status that is missing or the same sends nothing. Otherwise 1 goes out as a start, and
    // both 0 and 2 as a stop.
    if (order.status === undefined || order.status === room.status) return;
    chats.order(room.liveId, order.status === onAir ? RoomMessageType.start : RoomMessageType.stop);
  };

  backend.control(
    "POST /demo/room",
    '{"roomId": 901, "status": 1, "minutes": 10, "price": 18, "trialSeconds": 30, "mode": 2, "next": 902, "title": "…"}: ' +
      "what a host decides; status 0 announced, 1 on air (for so many minutes), 2 over; mode 1 lying, 2 upright. " +
      '"say": "…", "takeBack": 1003, "mute", "unmute", "block", "unblock": "1000001", ' +
      '"crowd": {"perSecond": 20, "seconds": 60}. Gives the room; without a "roomId" the first about a match that is on, or to come',
    ({ roomId, say, takeBack, mute, unmute, block, unblock, crowd, ...decision }: RoomControl) => {
      const room = roomId ? rooms.find(roomId) : firstRoom(rooms.all());
      if (!room) throw new Refusal(404, "直播间不存在");
      const id = room.liveId;
      decide(room, decision);
      if (say) chats.say(id, { ...hostOf(room), message: say });
      if (takeBack) chats.takeBack(id, takeBack);
      // If both names are given, mute wins and unmute is ignored. The last argument is true for
      // muting and false for lifting it; block works alike.
      if (mute ?? unmute) chats.setMuted(id, (mute ?? unmute)!, mute !== undefined);
      if (block ?? unblock) chats.setBlocked(id, (block ?? unblock)!, block !== undefined);
      if (crowd)
        for (let line = 0; line < crowd.perSecond * crowd.seconds; line++)
          backend.after((line * 1_000) / crowd.perSecond, () => chats.chatter(id));
      // Looked up again, so that the answer is the room after the order.
      return rooms.find(id);
    },
  );
  backend.control(
    "POST /demo/host",
    '{"roomId": 901, "tip": "…", "mention": {"userId": "1000001", "message": "…"}, "show": "pack", "hint": "cart", ' +
      '"hintText": "…", "gift": {"id": 4, "count": 3}}: what a host does for the viewers. He pins a text, answers somebody, ' +
      'shows a "plan" or a "pack", or points at the "gift", "service" or "cart" button; a viewer gives something',
    ({ roomId, tip, mention: answer, show: kind, hint, hintText = "", gift }: HostOrder) => {
      const room = rooms.find(roomId);
      if (!room) throw new Refusal(404, "直播间不存在");
      if (tip) pin(roomId, tip);
      // A userId that is not found drops the mention silently, and the rest of the order goes on.
      const user = answer && backend.users.find(answer.userId);
      if (user) mention(chats, room, user, answer.message);
      // With nothing to show, this refuses and the hint and the gift are not sent, but a tip
      // pinned above stays.
      if (kind) show(room, kind);
      if (hint) chats.say(roomId, { type: hintTypes[hint], message: hintText }, { isKept: false });
      // A gift with an unknown id is skipped without an error. The number given travels as the
      // text of the line, "1" if there is no count.
      if (gift && findGift(gift.id)) {
        const giver = { userId: "viewer3", userName: "小舟", userLogo: portraitOf({ id: 3 }) };
        chats.say(roomId, {
          ...giver,
          type: RoomMessageType.gift,
          id: gift.id,
          message: String(gift.count ?? 1),
        });
      }
    },
  );
}

/**
 * A room on air wins over an announced one, and rooms that are over or have no match are passed
 * by.
 */
function firstRoom(rooms: Room[]): Room | undefined {
  const aboutMatches = rooms.filter(({ matchId }) => matchId > 0);
  return (
    aboutMatches.find(({ status }) => status === onAir) ?? aboutMatches.find(({ status }) => status < onAir)
  );
}
