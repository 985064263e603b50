import type { Calendar } from "./calendar.ts";
import { timeText } from "./days.ts";
import { Dice } from "./dice.ts";
import { type Expert, talkers } from "./experts.ts";
import { type Course, phaseOf } from "./match.ts";
import { portraitOf, sceneOf } from "./pictures.ts";
import type { World } from "./world.ts";

/** The status of a room: 0 announced, 1 on air, 2 over. */
export const onAir = 1;

/** What a host can decide. */
export interface RoomOrder {
  status?: number;
  title?: string;
  /** 1 lying, 2 upright. */
  mode?: 1 | 2;
  /** In diamonds; 0 for everybody. */
  price?: number;
  /** How long one may watch a paid room for nothing. */
  trialSeconds?: number;
  /** When it begins, in epoch milliseconds. */
  start?: number;
  /** Where viewers go after the end; 0 for nowhere. */
  next?: number;
}

/** What an expert talks about, and how unless he decides otherwise. */
interface Broadcast extends Required<Omit<RoomOrder, "next">> {
  liveId: number;
  host: Expert;
  sportsId: number;
  leagueId: number;
  matchId: number;
  image: string;
}

export type Room = ReturnType<typeof roomOf>;

const trialSeconds = 300;

/** Whatever the hour, somebody is on air in each way. */
const talks: Pick<Broadcast, "title" | "mode" | "price" | "trialSeconds">[] = [
  { title: "今日赛事前瞻，有问必答", mode: 1, price: 0, trialSeconds: 0 },
  { title: "坐下来聊：球场外的故事", mode: 2, price: 0, trialSeconds: 0 },
  { title: "临场盘口精讲", mode: 1, price: 18, trialSeconds },
  { title: "会员复盘课：上周的红与黑", mode: 2, price: 38, trialSeconds: 0 },
];
const firstTalk = 901;
const talkMs = 3 * 3_600_000;

/** The rooms in which experts talk, most of them about a match: these are over with it. */
export class Rooms {
  private readonly orders = new Map<number, RoomOrder>();

  constructor(private readonly world: World) {}

  all(): Room[] {
    const { football, basketball } = this.world;
    const now = this.world.now();
    const broadcasts = [
      ...this.commentaries(football, 1, now),
      ...this.commentaries(basketball, 2, now),
      ...talksAt(now),
    ];
    return broadcasts.map((broadcast) => roomOf({ ...broadcast, ...this.orders.get(broadcast.liveId) }, now));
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
  after({ liveId }: Room): number {
    const isOther = (room: Room) => room.liveId !== liveId && room.status === onAir && room.price === 0;
    return this.orders.get(liveId)?.next ?? this.all().find(isOther)?.liveId ?? 0;
  }

  order(id: number, order: RoomOrder): void {
    this.orders.set(id, { ...this.orders.get(id), ...order });
  }

  private commentaries<C extends Course>(calendar: Calendar<C>, sportsId: number, now: number): Broadcast[] {
    const { today } = this.world;
    return calendar.between(today - 1, today + 1).flatMap((match) => {
      const { room, id: matchId, league, home, away, start, calledOff } = match;
      if (!room || calledOff) return [];
      const dice = new Dice("room", room.id);
      const price = dice.pick([0, 0, 0, 18, 38]);
      return {
        liveId: room.id,
        host: room.host,
        title: `${home.name}对${away.name}，一起看`,
        sportsId,
        leagueId: league.id,
        matchId,
        image: sceneOf({ sport: sportsId, host: room.host, match }),
        start,
        status: phaseOf(match, now) === "over" ? 2 : Number(now >= start),
        price,
        trialSeconds: price > 0 ? dice.pick([0, trialSeconds]) : 0,
        mode: dice.pick([1, 1, 2]),
      };
    });
  }
}

const talksAt = (now: number): Broadcast[] =>
  talks.map((talk, index) => {
    const host = talkers[index]!;
    return {
      ...talk,
      liveId: firstTalk + index,
      host,
      sportsId: 1,
      leagueId: 0,
      matchId: 0,
      image: sceneOf({ sport: 1, host }),
      start: now - (now % talkMs),
      status: onAir,
    };
  });

const roomOfExpert = (rooms: Room[], expertId: string) =>
  rooms
    .filter((room) => room.expertId === expertId && room.status <= onAir)
    .sort((a, b) => b.status - a.status)[0];

function roomOf({ host, start, ...broadcast }: Broadcast, now: number) {
  const minutes = Math.max(0, Math.round((now - start) / 60_000));
  return {
    ...broadcast,
    expertId: host.id,
    expertName: host.name,
    expertLogo: portraitOf(host),
    slogan: "看球、聊球，尽在直播间",
    startTime: timeText(start),
    hot: broadcast.status < onAir ? 0 : 200 + (broadcast.liveId % 97) * 31 + 2 * minutes,
    remainMinute: Math.max(0, 120 - minutes),
  };
}
