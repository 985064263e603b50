/*
 * Puts the playlist, the opening part and the segments of the live streams on their addresses and
 * lets an order disturb them; the work is done by backend.streams.
 */
import type { Backend } from "../backend.ts";

export function streamEndpoints(backend: Backend): void {
  const { streams } = backend;
  backend.serve("/streams/live.m3u8", (query) => streams.playlist(query));
  backend.serve("/streams/start.mp4", (query) => streams.start(query));
  backend.serve("/streams/segment.m4s", (query) => streams.segment(query));
  // A move wins: a state in the same order is ignored.
  backend.control(
    "POST /demo/stream",
    '{"state": "stalled", "forMs": 5000, "name": "room_901"}: how all live streams do, or one, for a while or from now ' +
      'on: "playing", "coming", "stalled", "ended", "gone" or "broken". {"move": true}: all streams go to new addresses',
    ({ move, state, ...order }) => (move ? streams.move() : streams.set(state, order)),
  );
}
