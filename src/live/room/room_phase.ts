import { onAir, WatchRight } from "./live_room_api.ts";

/** What a live room is for the one who is in it. */
export type RoomPhase =
  /** The server has yet to say whether this user may watch. */
  | "entering"
  /** It is announced. */
  | "waiting"
  | "watching"
  /** Free, until the time is up. */
  | "trial"
  /** On air, but not for this user. */
  | "wall"
  /** The host has stopped, maybe for a moment only: the stream is still there. */
  | "ending"
  | "ended"
  /** The user was thrown out. */
  | "left";

export type RoomEvent =
  /** The server has described the room. */
  | { kind: "described"; status: number; watch: number }
  | { kind: "started" | "stopped" | "stayedStopped" | "trialEnded" | "paid" | "blocked" };

type Move = RoomPhase | ((event: RoomEvent) => RoomPhase);

const asDescribed: Move = (event) => {
  if (event.kind !== "described") return "entering";
  if (event.status !== onAir) return event.status < onAir ? "waiting" : "ended";
  if (event.watch === WatchRight.full) return "watching";
  return event.watch === WatchRight.trial ? "trial" : "wall";
};

const inside = { described: asDescribed, stopped: "ended", blocked: "left" } as const;

/** What each event does in each phase; without an entry, nothing. */
const moves: Record<RoomPhase, Partial<Record<RoomEvent["kind"], Move>>> = {
  entering: inside,
  waiting: { ...inside, started: "entering", paid: "entering" },
  watching: { ...inside, stopped: "ending" },
  // The picture goes on: until the server knows of the payment, it is that of the trial.
  trial: { ...inside, stopped: "ending", trialEnded: "wall", paid: "watching" },
  wall: { ...inside, started: "entering", paid: "entering" },
  ending: { started: "watching", stayedStopped: "ended", blocked: "left" },
  ended: { ...inside, started: "entering" },
  left: {},
};

export function phaseAfter(phase: RoomPhase, event: RoomEvent): RoomPhase {
  const move = moves[phase][event.kind];
  return typeof move === "function" ? move(event) : (move ?? phase);
}
