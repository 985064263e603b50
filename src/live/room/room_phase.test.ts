import { expect, test } from "vitest";
import { phaseAfter, type RoomEvent, type RoomPhase } from "./room_phase.ts";

const events = {
  announced: { kind: "described", status: 0, watch: 0 },
  open: { kind: "described", status: 1, watch: 1 },
  trial: { kind: "described", status: 1, watch: 2 },
  locked: { kind: "described", status: 1, watch: 3 },
  over: { kind: "described", status: 2, watch: 1 },
  started: { kind: "started" },
  stopped: { kind: "stopped" },
  stayedStopped: { kind: "stayedStopped" },
  trialEnded: { kind: "trialEnded" },
  paid: { kind: "paid" },
  blocked: { kind: "blocked" },
} satisfies Record<string, RoomEvent>;

test.each<[string, (keyof typeof events)[], string]>([
  ["waits for its host", ["announced", "started", "open"], "waiting entering watching"],
  ["is free for a while, then locked", ["trial", "trialEnded", "locked"], "trial wall wall"],
  ["opens to who pays behind its wall", ["locked", "paid", "open"], "wall entering watching"],
  ["goes on for who pays during the trial", ["trial", "paid", "trialEnded"], "trial watching watching"],
  ["opens to who has paid before it begins", ["announced", "paid", "announced"], "waiting entering waiting"],
  ["ends a moment after its host has stopped", ["open", "stopped", "stayedStopped"], "watching ending ended"],
  [
    "goes on when he is back at once",
    ["open", "stopped", "started", "open"],
    "watching ending watching watching",
  ],
  ["begins once more after its end", ["over", "started", "trial"], "ended entering trial"],
  ["has nothing to end behind its wall", ["locked", "stopped", "trialEnded"], "wall ended ended"],
  [
    "is left by who is thrown out, for good",
    ["open", "blocked", "started", "open"],
    "watching left left left",
  ],
])("a room %s", (_, happened, phases) => {
  let phase: RoomPhase = "entering";
  const passed = happened.map((name) => {
    phase = phaseAfter(phase, events[name]);
    return phase;
  });
  expect(passed.join(" ")).toBe(phases);
});
