import type { Calendar } from "./calendar.ts";
import { Dice } from "./dice.ts";
import { type Course, type Match, phaseOf } from "./match.ts";
import { portraitOf } from "./pictures.ts";
import type { World } from "./world.ts";

/** The status of a room: 0 announced, 1 on air, 2 over. */
export const onAir = 1;

export type Room = ReturnType<typeof roomOn>;

/** What a host can decide beside what follows from the match. */
export interface RoomOrder {
  status?: 0 | 1 | 2;
  title?: string;
  /** 1 lying, 2 upright. */
  mode?: 1 | 2;
  /** In diamonds; 0 for everybody. */
  price?: number;
  /** How long one may watch a paid room for nothing. */
  trialSeconds?: number;
  /** Where viewers go after the end; 0 for nowhere. */
  next?: number;
}

/** The rooms in which experts comment on matches. Each is over with its match, unless its host decides otherwise. */
export class Rooms {
  private readonly orders = new Map<number, RoomOrder>();

  constructor(private readonly world: World) {}

  all(): Room[] {
    const { football, basketball, today } = this.world;
    const now = this.world.now();
    const roomsOf = <C extends Course>(calendar: Calendar<C>, sportsId: number) =>
      calendar.between(today - 1, today + 1).flatMap((match) => {
        const order = match.room && this.orders.get(match.room.id);
        return match.room ? [roomOn(match, match.room, { sportsId, now, order })] : [];
      });
    return [...roomsOf(football, 1), ...roomsOf(basketball, 2)];
  }

  find(id: number): Room | undefined {
    return this.all().find(({ liveId }) => liveId === id);
  }

  /** The expert's room that is on air, else the next. */
  ofExpert(expertId: string): Room | undefined {
    return roomOfExpert(this.all(), expertId);
  }

  /** The expert's room that whoever buys his plans may watch; 0 without one. */
  paidRoomOf(expertId: string): number {
    const room = this.ofExpert(expertId);
    return room && room.price > 0 ? room.liveId : 0;
  }

  /** Tells of each expert: 2 while the expert is on air, 1 when that is announced. */
  liveStates(): (expertId: string) => number {
    const rooms = this.all();
    return (expertId) => (roomOfExpert(rooms, expertId)?.status ?? -1) + 1;
  }

  /** Where viewers of a room go when it is over; 0 for nowhere. */
  after({ liveId, sportsId }: Room): number {
    const isOther = (room: Room) =>
      room.liveId !== liveId && room.sportsId === sportsId && room.status === onAir && room.price === 0;
    return this.orders.get(liveId)?.next ?? this.all().find(isOther)?.liveId ?? 0;
  }

  order(id: number, order: RoomOrder): void {
    this.orders.set(id, { ...this.orders.get(id), ...order });
  }
}

const roomOfExpert = (rooms: Room[], expertId: string) =>
  rooms
    .filter((room) => room.expertId === expertId && room.status <= onAir)
    .sort((a, b) => b.status - a.status)[0];

interface Circumstances {
  sportsId: number;
  now: number;
  order?: RoomOrder;
}

function roomOn(
  match: Match,
  { id: liveId, host }: NonNullable<Match["room"]>,
  { sportsId, now, order = {} }: Circumstances,
) {
  const { id, league, home, away, time, start } = match;
  const dice = new Dice("room", liveId);
  const price = order.price ?? dice.pick([0, 0, 0, 18, 38]);
  const trialSeconds = order.trialSeconds ?? dice.pick([0, 300]);
  return {
    liveId,
    expertId: host.id,
    expertName: host.name,
    expertLogo: portraitOf(host),
    title: order.title ?? `${home.name}对${away.name}，一起看`,
    slogan: "看球、聊球，尽在直播间",
    image: `/streams/cover.svg?sport=${sportsId === 2 ? "basketball" : "football"}`,
    sportsId,
    leagueId: league.id,
    matchId: id,
    startTime: time,
    status: order.status ?? (phaseOf(match, now) === "over" ? 2 : Number(now >= start)),
    hot: 200 + (id % 97) * 31 + Math.max(0, Math.round((now - start) / 30_000)),
    mode: order.mode ?? dice.pick([1, 1, 2]),
    price,
    trialSeconds: price > 0 ? trialSeconds : 0,
    remainMinute: Math.max(0, 120 - Math.round((now - start) / 60_000)),
  };
}
