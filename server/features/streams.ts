import { drawing } from "../answers.ts";
import type { Backend } from "../backend.ts";

export function streamEndpoints(backend: Backend): void {
  const { streams } = backend;
  backend.serve("/streams/live.m3u8", (query) => streams.playlist(query));
  backend.serve("/streams/start.mp4", (query) => streams.start(query));
  backend.serve("/streams/segment.m4s", (query) => streams.segment(query));
  backend.serve("/streams/cover.svg", (query) =>
    drawing(drawCover(query.get("sport") === "basketball" ? "#c98a4f" : "#3f9a4b")),
  );
  backend.control(
    "POST /demo/stream",
    '{"state": "stalled", "forMs": 5000, "name": "room_7"}: how all live streams do, or one, for a while or from now on: ' +
      '"playing", "coming", "stalled", "ended", "gone" or "broken". {"move": true}: all streams go to new addresses',
    ({ move, state, ...order }) => (move ? streams.move() : streams.set(state, order)),
  );
}

/** The ground before the game, seen from above. */
const drawCover = (ground: string) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 360">
<path fill="${ground}" d="M0 0h640v360H0z"/>
<path fill="#fff" opacity=".08" d="M64 0h64v360H64zM192 0h64v360h-64zM320 0h64v360h-64zM448 0h64v360h-64zM576 0h64v360h-64z"/>
<path fill="none" stroke="#fff" stroke-width="3" d="M30 30h580v300H30zM320 30v300M30 100h90v160H30M610 100h-90v160h90"/>
<circle cx="320" cy="180" r="52" fill="none" stroke="#fff" stroke-width="3"/>
</svg>`;
