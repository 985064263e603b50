import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { isVip } from "../library.ts";
import { RoomMessageType } from "../room_chats.ts";
import type { User } from "../users.ts";
import { timeText } from "../world/days.ts";
import { findExpert } from "../world/experts.ts";
import { findGift } from "../world/gifts.ts";
import type { Room } from "../world/rooms.ts";
import { goodsOf } from "./live_goods.ts";

interface Tip {
  id: number;
  roomId: number;
  message: string;
  /** Epoch milliseconds. */
  time: number;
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

const hintTypes = { gift: 6, service: 7, cart: 8 };
const answerMs = 2_500;

const bagTexts = {
  rule_title: "福袋活动规则",
  rule: [
    "1. 福袋由主播发放，在倒计时结束前完成全部任务即可参与，每个福袋每人参与一次。",
    "2. “好运”福袋在倒计时结束后抽奖；“拼手速”福袋先到先得，倒计时结束后领取。",
    "3. 中奖后请在活动结束前领取，逾期视为放弃。方案在“我的订单”中查看，优惠券在“我的优惠券”中查看。",
    "4. 离开直播间视为放弃抽奖资格。",
  ].join("\n"),
  toast: "参与成功，请留在直播间等待开奖",
};

/** Viewers and their host: what is written, pinned and shown in a live room. */
export function roomHosting(backend: Backend): void {
  const { world, roomChats: chats } = backend;
  const tips: Tip[] = [];
  const hostOf = ({ expertId, expertName, expertLogo }: Room) => ({
    userId: expertId,
    userName: expertName,
    userLogo: expertLogo,
    userType: 2,
  });
  const mention = (room: Room, to: User, message: string) =>
    chats.say(room.liveId, {
      ...hostOf(room),
      type: RoomMessageType.mention,
      toUserId: to.id,
      toUserName: to.name,
      message,
    });

  backend.on("/plan/app-live/chat", ({ id, message }: { id: number; message: string }, caller) => {
    const user = backend.member(caller);
    const room = world.rooms.find(id);
    if (!room) throw new Refusal(404, "直播间不存在");
    if (chats.standingOf(id, user) > 0) throw new Refusal(403, "您已被禁言");
    chats.say(id, { ...writer(user, world.now()), message });
    // Hosts answer questions.
    if (/[?？]$/.test(message))
      backend.after(answerMs, () => void mention(room, user, "好问题，稍后详细说！"));
  });
  backend.on("/plan/app-live/tipList", ({ data }: { data: number }) =>
    tips
      .filter(({ roomId }) => roomId === data)
      .map(({ time, ...tip }) => ({ ...tip, createTime: timeText(time) }))
      .reverse(),
  );

  backend.configure(() => ({ app_start: [{ title: "live_tips", content: JSON.stringify(bagTexts) }] }));

  const pin = (roomId: number, message: string) => {
    tips.push({ id: tips.length + 1, roomId, message, time: Date.now() });
    chats.say(roomId, { type: RoomMessageType.tip, message }, { isKept: false });
  };
  const show = (room: Room, kind: "plan" | "pack") => {
    const goods = Object.values(goodsOf(findExpert(room.expertId), { user: null, world })).flat();
    const item = goods.find((other) => kind in other);
    if (!item) throw new Refusal(404, "没有可展示的商品");
    const message = JSON.stringify((item as Record<string, unknown>)[kind]);
    chats.say(room.liveId, { ...hostOf(room), type: RoomMessageType[kind], message }, { isKept: false });
  };

  backend.control(
    "POST /demo/host",
    '{"roomId": 7, "tip": "…", "mention": {"userId": "1000001", "message": "…"}, "show": "plan", "hint": "cart", ' +
      '"hintText": "…", "gift": {"id": 4, "count": 3}}: what a host does for the viewers. He pins a text, answers somebody, ' +
      'shows a "plan" or a "pack", or points at the "gift", "service" or "cart" button; a viewer gives something',
    ({ roomId, tip, mention: answer, show: kind, hint, hintText = "", gift }: HostOrder) => {
      const room = world.rooms.find(roomId);
      if (!room) throw new Refusal(404, "直播间不存在");
      if (tip) pin(roomId, tip);
      const user = answer && backend.users.find(answer.userId);
      if (user) mention(room, user, answer.message);
      if (kind) show(room, kind);
      if (hint) chats.say(roomId, { type: hintTypes[hint], message: hintText }, { isKept: false });
      if (gift && findGift(gift.id)) {
        const giver = { userId: "viewer3", userName: "小舟", userLogo: "/demo/portrait.svg?id=3" };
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

const writer = (user: User, now: number) => ({
  userId: user.id,
  userName: user.name,
  userLogo: user.avatar,
  userType: Number(isVip(user, now)),
});
