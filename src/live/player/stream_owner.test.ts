/*
 * Runs sequences of events through ownerAfter and compares the places the stream passes through,
 * then checks which event eventOfPage gives for a path. placesAfter starts from nobody and feeds
 * each result into the next step, because a move depends on the place and home left by the one
 * before.
 */
import { expect, test } from "vitest";
import { eventOfPage } from "./overlay_route_policy.ts";
import { nobody, ownerAfter, type StreamOwnerEvent } from "./stream_owner.ts";

const all = { mayFloat: true, maySoundInBackground: true };
const none = { mayFloat: false, maySoundInBackground: false };

/** Where the stream is after each of the events. */
function placesAfter(events: StreamOwnerEvent[], limits = all): string {
  let owner = nobody;
  return events
    .map((event) => {
      owner = ownerAfter(owner, event, limits);
      return owner.place;
    })
    .join(" ");
}

// Closing the app's own window resets home to nobody, so appSeen brings nothing back. Closing the
// phone's window keeps home, so the same event returns the stream to its page.
test.each<[string, StreamOwnerEvent[], string]>([
  ["leaves to the window and comes back", ["roomShown", "roomLeft", "roomShown"], "page floatingWindow page"],
  [
    "ends with the window",
    ["roomShown", "roomLeft", "windowClosed", "appSeen"],
    "page floatingWindow nobody nobody",
  ],
  ["is heard in the background", ["roomShown", "appLeft", "appSeen"], "page background page"],
  [
    "waits in the small window while the app is away",
    ["roomShown", "roomLeft", "appLeft", "appSeen"],
    "page floatingWindow nobody floatingWindow",
  ],
  [
    "goes on in the phone's window, and back with the user",
    ["roomShown", "appLeft", "systemWindowOpened", "appSeen"],
    "page background systemWindow page",
  ],
  [
    "is silent after the phone's window was closed, until the user comes back",
    ["roomShown", "systemWindowOpened", "windowClosed", "appSeen"],
    "page systemWindow nobody page",
  ],
  [
    "closes the phone's window when the room is over",
    ["roomShown", "systemWindowOpened", "roomEnded"],
    "page systemWindow nobody",
  ],
])("the stream of a room %s", (_, events, places) => {
  expect(placesAfter(events)).toBe(places);
});

// With both limits off, roomLeft forgets the home, while appLeft keeps "page" as home and only
// silences the stream; hence the different ends after appSeen.
test("a stream that may not go on elsewhere is silent there, and comes back to its page", () => {
  expect(placesAfter(["roomShown", "roomLeft", "appSeen"], none)).toBe("page nobody nobody");
  expect(placesAfter(["roomShown", "appLeft", "appSeen"], none)).toBe("page nobody page");
});

// A login page gives null, which leaves the stream where it is.
test("pages say what becomes of the stream below them", () => {
  expect(
    ["/expertLive/expertLivePage", "/competition/competitiondetail", "/login/code", "/expert/detail"].map(
      eventOfPage,
    ),
  ).toEqual(["roomShown", "roomLeft", null, "roomLeft"]);
});
