import { onAir, WatchRight } from "./live_room_api.ts";

/** What a live room is for the one who is in it. */
export type RoomPhase =
  /** The server has yet to say what it is for this user. */
  | "entering"
  /** It is announced. */
  | "waiting"
  /** The host has come, which the server may have yet to notice. */
  | "beginning"
  | "watching"
  /** Free, until the time is up. */
  | "trial"
  /** On air, but not for this user. */
  | "wall"
  /** The user has paid, which the server may have yet to notice. */
  | "opening"
  /** He has paid during the trial, whose picture goes on meanwhile. */
  | "unlocked"
  /** The host has stopped, maybe for a moment only: the stream is still there. */
  | "ending"
  | "ended"
  /** The user was thrown out. */
  | "left";

/** How the server describes the room when it is asked. */
interface Description {
  kind: "described";
  status: number;
  watch: number;
  /** How long the phase had lasted by then. */
  afterMs: number;
}

type Happening =
  | "started"
  | "stopped"
  | "stayedStopped"
  | "trialEnded"
  | "paid"
  /** Somebody else holds the phone now. */
  | "userChanged"
  | "blocked";

export type RoomEvent = Description | { kind: Happening };

interface Moves extends Partial<Record<Happening, RoomPhase>> {
  described?: (description: Description) => RoomPhase;
}

/** For so long the server may go on to describe a room as it was before its host came or stopped. */
const startNoticedMs = 20_000;
const stopNoticedMs = 30_000;

const asDescribed = ({ status, watch }: Description): RoomPhase => {
  if (status !== onAir) return status < onAir ? "waiting" : "ended";
  if (watch === WatchRight.full) return "watching";
  return watch === WatchRight.trial ? "trial" : "wall";
};

const inside: Moves = { described: asDescribed, stopped: "ended", blocked: "left" };

/** Nobody who has paid sees a wall, however long the server takes to notice. */
const afterPayment = (phase: RoomPhase): Moves => ({
  ...inside,
  described: (room) => (room.watch === WatchRight.full || room.status > onAir ? asDescribed(room) : phase),
});

/**
 * What each event does in each phase; without an entry, nothing. When a host stops, for example, a room that is `watching`
 * is `ending`, and goes on if he has `started` again within two seconds. Else it `stayedStopped` and is `ended`, also while
 * the server still describes it as on air.
 */
const moves: Record<RoomPhase, Moves> = {
  entering: { ...inside, started: "beginning", paid: "opening" },
  waiting: { ...inside, started: "beginning", paid: "opening" },
  beginning: {
    ...inside,
    described: (room) =>
      room.status !== onAir && room.afterMs < startNoticedMs ? "beginning" : asDescribed(room),
    paid: "opening",
  },
  watching: { ...inside, stopped: "ending" },
  trial: { ...inside, stopped: "ending", trialEnded: "wall", paid: "unlocked" },
  wall: { ...inside, started: "beginning", paid: "opening" },
  opening: { ...afterPayment("opening"), userChanged: "entering" },
  unlocked: { ...afterPayment("unlocked"), stopped: "ending", userChanged: "watching" },
  ending: { started: "watching", stayedStopped: "ended", blocked: "left" },
  ended: {
    ...inside,
    described: (room) =>
      room.status === onAir && room.afterMs < stopNoticedMs ? "ended" : asDescribed(room),
    started: "beginning",
  },
  left: {},
};

export function phaseAfter(phase: RoomPhase, event: RoomEvent): RoomPhase {
  const move = event.kind === "described" ? moves[phase].described?.(event) : moves[phase][event.kind];
  return move ?? phase;
}

/** In these the server has yet to say something: the room asks until it has. */
export const isUnsettled = (phase: RoomPhase): boolean =>
  phase === "entering" || phase === "beginning" || phase === "opening" || phase === "unlocked";

/** In these the user may see the stream. */
export const hasPicture = (phase: RoomPhase): boolean =>
  phase === "watching" || phase === "trial" || phase === "unlocked" || phase === "ending";
