/*
 * Runs rows of events through phaseAfter and compares the phases on the way with an expected
 * string. Neither server nor clock takes part: time is only the afterMs that a described event
 * carries. Each phase is the input of the next step, so a row shows how events build on each
 * other, such as a late server that contradicts what was just heard.
 */
import { expect, test } from "vitest";
import { phaseAfter, type RoomEvent, type RoomPhase } from "./room_phase.ts";

/**
 * The two later ones stand exactly on the limits of room_phase.ts, 20_000 and 30_000. Those are
 * compared with <, so this is the first moment at which the server is believed again. `satisfies`
 * checks the shapes but keeps the names, by which the rows below are typed.
 */
const events = {
  announced: { kind: "described", status: 0, watch: 0, afterMs: 0 },
  announcedLater: { kind: "described", status: 0, watch: 0, afterMs: 20_000 },
  reserved: { kind: "described", status: 0, watch: 1, afterMs: 0 },
  open: { kind: "described", status: 1, watch: 1, afterMs: 0 },
  openLater: { kind: "described", status: 1, watch: 1, afterMs: 30_000 },
  trial: { kind: "described", status: 1, watch: 2, afterMs: 0 },
  locked: { kind: "described", status: 1, watch: 3, afterMs: 0 },
  over: { kind: "described", status: 2, watch: 1, afterMs: 0 },
  started: { kind: "started" },
  stopped: { kind: "stopped" },
  stayedStopped: { kind: "stayedStopped" },
  trialEnded: { kind: "trialEnded" },
  paid: { kind: "paid" },
  userChanged: { kind: "userChanged" },
  blocked: { kind: "blocked" },
} satisfies Record<string, RoomEvent>;

// A title, the events, and one phase for each event. In the row about the one who has paid,
// userChanged turns unlocked into watching, whose picture goes on until the server says locked,
// but opening into entering, which has no picture.
test.each<[string, (keyof typeof events)[], string]>([
  [
    "waits for its host, whom the server may notice late",
    ["announced", "started", "announced", "open"],
    "waiting beginning beginning watching",
  ],
  [
    "waits on when the server doesn't know of him after a while",
    ["announced", "started", "announcedLater"],
    "waiting beginning waiting",
  ],
  ["is free for a while, then locked", ["trial", "trialEnded", "locked"], "trial wall wall"],
  [
    "opens to who pays behind its wall, whatever the server says at first",
    ["locked", "paid", "locked", "open"],
    "wall opening opening watching",
  ],
  [
    "goes on for who pays during the trial",
    ["trial", "paid", "trialEnded", "locked", "open"],
    "trial unlocked unlocked unlocked watching",
  ],
  [
    "opens to who has paid before it begins",
    ["announced", "paid", "announced", "reserved"],
    "waiting opening opening waiting",
  ],
  [
    "is open to no other than the one who has paid",
    ["trial", "paid", "userChanged", "locked", "paid", "userChanged", "locked"],
    "trial unlocked watching wall opening entering wall",
  ],
  ["ends a moment after its host has stopped", ["open", "stopped", "stayedStopped"], "watching ending ended"],
  [
    "goes on when he is back at once",
    ["open", "stopped", "started", "open"],
    "watching ending watching watching",
  ],
  [
    "is over although the server goes on for a while to say otherwise",
    ["open", "stopped", "stayedStopped", "open", "openLater"],
    "watching ending ended ended watching",
  ],
  [
    "begins once more after its end, which the server may notice late",
    ["over", "started", "over", "trial"],
    "ended beginning beginning trial",
  ],
  ["has nothing to end behind its wall", ["locked", "stopped", "trialEnded"], "wall ended ended"],
  [
    "is left by who is thrown out, for good",
    ["open", "blocked", "started", "open"],
    "watching left left left",
  ],
])("a room %s", (_, happened, phases) => {
  // The phase before the first event isn't part of the result.
  let phase: RoomPhase = "entering";
  const passed = happened.map((name) => {
    phase = phaseAfter(phase, events[name]);
    return phase;
  });
  expect(passed.join(" ")).toBe(phases);
});
