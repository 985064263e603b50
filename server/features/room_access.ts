import type { Backend, Caller } from "../backend.ts";
import { holdsPack, libraryOf } from "../library.ts";
import { userPart } from "../users.ts";
import { findExpert } from "../world/experts.ts";
import { packsOf } from "../world/packs.ts";
import { PickStatus, planStatusAt } from "../world/plans.ts";
import { onAir, type Room } from "../world/rooms.ts";

const accessOf = userPart("liveRooms", () => ({ bought: new Set<number>() }));

/** Who may watch a room: those who have paid for it, or for a plan or a pack of its host's, and others for a while. */
export class RoomAccess {
  /** When the free time of somebody in a room began. */
  private readonly trials = new Map<string, number>();

  constructor(private readonly backend: Backend) {
    backend.sell("liveRoom", (id, user) => {
      const room = backend.world.rooms.find(Number(id));
      if (!room || room.status > onAir || room.price === 0) return undefined;
      const { bought } = accessOf(user);
      return {
        price: room.price,
        seller: { id: room.expertId, name: room.expertName, logo: room.expertLogo },
        item: { id: room.liveId, title: room.title, status: room.status, startTime: room.startTime },
        isBought: bought.has(room.liveId),
        deliver: () => bought.add(room.liveId),
      };
    });
  }

  /** As the app numbers it: 1 to the end, 2 during a free trial, 3 no longer, 0 not yet. */
  of(room: Room, caller: Caller): { watch: number; freeRemainSecond: number } {
    if (room.price === 0 || this.hasPaid(room, caller)) return { watch: 1, freeRemainSecond: 0 };
    if (room.status !== onAir) return { watch: 0, freeRemainSecond: 0 };
    const freeRemainSecond = this.freeSecondsLeft(room, caller);
    return { watch: freeRemainSecond > 0 ? 2 : 3, freeRemainSecond };
  }

  /** Everybody gets the whole free time once more. */
  renewTrials(room: Room): void {
    for (const key of this.trials.keys()) if (key.startsWith(`${room.liveId} `)) this.trials.delete(key);
  }

  private freeSecondsLeft({ liveId, trialSeconds }: Room, { userId, headers }: Caller): number {
    const key = `${liveId} ${userId ?? headers.slhid ?? headers.uuid}`;
    const began = this.trials.get(key) ?? Date.now();
    this.trials.set(key, began);
    return Math.max(0, trialSeconds - Math.floor((Date.now() - began) / 1_000));
  }

  private hasPaid({ liveId, expertId }: Room, caller: Caller): boolean {
    const user = this.backend.userOf(caller);
    if (!user) return false;
    const { world } = this.backend;
    const host = findExpert(expertId);
    return (
      accessOf(user).bought.has(liveId) ||
      (host !== undefined && packsOf(host).some((pack) => holdsPack(user, pack, world.now()))) ||
      [...libraryOf(user).plans].some((id) => {
        const plan = world.plans.find(id);
        return (
          plan?.expert.id === expertId &&
          plan.price > 0 &&
          planStatusAt(plan, world.now()) === PickStatus.open
        );
      })
    );
  }
}
