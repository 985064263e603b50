import type { Backend } from "./backend.ts";
import { liveFrame } from "./frames.ts";
import type { User } from "./users.ts";
import { Dice } from "./world/dice.ts";
import type { Match } from "./world/match.ts";
import { hasJustScored, remarkOn } from "./world/talk.ts";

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
/** What one may write whatever happens. */
const remarks =
  "主播好 来了来了 666 跟了主播的方案 主播声音可以大点 刚下班，赶上了 第一次来，支持一下 主播讲得细".split(
    " ",
  );
const lookedBack = 15;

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

  /** Whether somebody writes within these moments: now and then, and more of them after a goal. */
  isTalkative(roomId: number): boolean {
    const match = this.matchOf(roomId);
    const now = this.backend.world.now();
    return new Dice("talkative", roomId, now).chance(match && hasJustScored(match, now) ? 0.7 : 0.15);
  }

  /** Some viewer writes something. */
  chatter(roomId: number): void {
    const before = this.linesOf(roomId);
    this.say(roomId, this.remarkOn(this.subjectsIn(roomId), before, new Dice(roomId, this.newestId)));
  }

  private beginningOf(roomId: number): RoomLine[] {
    const dice = new Dice("chat", roomId);
    const subjects = this.subjectsIn(roomId);
    const lines: RoomLine[] = [];
    while (lines.length < 12) {
      lines.push({ ...this.remarkOn(subjects, lines, dice), id: ++this.newestId });
    }
    return lines;
  }

  private matchOf(roomId: number): Match | undefined {
    const { football, basketball, rooms } = this.backend.world;
    const { matchId = 0, sportsId } = rooms.find(roomId) ?? {};
    return matchId > 0 ? (sportsId === 2 ? basketball : football).find(matchId) : undefined;
  }

  /** The match of a room; where an expert just talks, those of the day. */
  private subjectsIn(roomId: number): Match[] {
    const { football, today } = this.backend.world;
    const match = this.matchOf(roomId);
    return match ? [match] : football.on(today).filter(({ league }) => league.hot);
  }

  private remarkOn(subjects: Match[], before: RoomLine[], dice: Dice) {
    const viewer = dice.int(0, viewers.length - 1);
    const said = before.slice(-lookedBack).map(({ message }) => message);
    const remark = () =>
      subjects.length === 0 || dice.chance(0.25)
        ? dice.pick(remarks)
        : remarkOn(dice.pick(subjects), this.backend.world.now(), dice);
    let message = remark();
    for (let tries = 0; tries < 8 && said.includes(message); tries++) message = remark();
    return {
      type: RoomMessageType.line,
      userId: `viewer${viewer}`,
      userName: viewers[viewer]!,
      userType: Number(dice.chance(0.15)),
      message,
    };
  }
}

function setMember<T>(set: Set<T>, member: T, isIn: boolean): void {
  if (isIn) set.add(member);
  else set.delete(member);
}
