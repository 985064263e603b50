import type { Backend } from "./backend.ts";
import { liveFrame } from "./frames.ts";
import type { User } from "./users.ts";
import { Dice } from "./world/dice.ts";

/** What a message of a room is about; codes of the protocol. */
export const RoomMessageType = {
  stop: 0,
  line: 1,
  enter: 2,
  start: 4,
  buy: 5,
  mention: 9,
  block: 10,
  mute: 11,
  unmute: 12,
  unblock: 13,
  plan: 20,
  pack: 21,
  luckyBag: 30,
  gift: 31,
  tip: 32,
} as const;

/** A message that orders the apps something, in place of being shown. */
const order = 2;

/** A line of a room's chat as the app reads it. */
export interface RoomLine {
  id: number;
  type: number;
  userId: string;
  userName: string;
  userLogo?: string;
  /** 1 a VIP, 2 the host or the staff. */
  userType?: number;
  message: string;
  toUserId?: string;
  toUserName?: string;
}

const keptLines = 100;
const viewers = "阿泽 红魔老张 今晚吃鸡 小舟 南看台第七排 KK 不熬夜 球迷李叔 半场灌饼 夏天 Leo 蓝桥".split(
  " ",
);
const remarks =
  "这球能进啊！ 主播晚上好 上半场大球稳了吗 防守太松了 裁判怎么吹的 跟了主播的方案 红了红了 替补该上了 门将救主 今天的让球怎么看 稳住 666 这脚传球漂亮 体能有点跟不上了".split(
    " ",
  );

/** What is written in the rooms, and who may no longer do so. */
export class RoomChats {
  private readonly lines = new Map<number, RoomLine[]>();
  private readonly muted = new Set<string>();
  private readonly blocked = new Set<string>();
  private newestId = 1_000;

  constructor(private readonly backend: Backend) {}

  linesOf(roomId: number): RoomLine[] {
    const lines = this.lines.get(roomId) ?? this.beginningOf(roomId);
    this.lines.set(roomId, lines);
    return lines;
  }

  /** Says something in a room. What isn't a line of its chat is only told to those who are there. */
  say(roomId: number, line: Partial<RoomLine>, { isKept = true } = {}): RoomLine {
    const said = {
      type: RoomMessageType.line,
      userId: "",
      userName: "",
      message: "",
      id: ++this.newestId,
      ...line,
    };
    if (isKept) this.lines.set(roomId, [...this.linesOf(roomId), said].slice(-keptLines));
    this.backend.push({ roomId }, liveFrame(roomId, said));
    return said;
  }

  /** Orders the apps in a room something. */
  order(roomId: number, type: number, message: object = {}): void {
    this.backend.push({ roomId }, liveFrame(roomId, { type, status: order, ...message }));
  }

  takeBack(roomId: number, id: number): void {
    this.lines.set(
      roomId,
      this.linesOf(roomId).filter((line) => line.id !== id),
    );
    this.order(roomId, RoomMessageType.line, { id });
  }

  /** 1 for who was thrown out, 2 for who may only read. */
  standingOf(roomId: number, user: User | null): number {
    const key = `${roomId} ${user?.id}`;
    return this.blocked.has(key) ? 1 : this.muted.has(key) ? 2 : 0;
  }

  setMuted(roomId: number, userId: string, isMuted: boolean): void {
    setMember(this.muted, `${roomId} ${userId}`, isMuted);
    this.order(roomId, isMuted ? RoomMessageType.mute : RoomMessageType.unmute, { userId });
  }

  setBlocked(roomId: number, userId: string, isBlocked: boolean): void {
    setMember(this.blocked, `${roomId} ${userId}`, isBlocked);
    this.order(roomId, isBlocked ? RoomMessageType.block : RoomMessageType.unblock, { userId });
  }

  /** Some viewer writes something. */
  chatter(roomId: number): void {
    this.say(roomId, remarkOf(new Dice(roomId, this.newestId)));
  }

  private beginningOf(roomId: number): RoomLine[] {
    const dice = new Dice("chat", roomId);
    return Array.from({ length: 12 }, () => ({ ...remarkOf(dice), id: ++this.newestId }));
  }
}

function remarkOf(dice: Dice) {
  const viewer = dice.int(0, viewers.length - 1);
  return {
    type: RoomMessageType.line,
    userId: `viewer${viewer}`,
    userName: viewers[viewer]!,
    userType: Number(dice.chance(0.15)),
    message: dice.pick(remarks),
  };
}

function setMember<T>(set: Set<T>, member: T, isIn: boolean): void {
  if (isIn) set.add(member);
  else set.delete(member);
}
