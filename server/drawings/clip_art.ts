import { readFileSync } from "node:fs";
import { createRequire } from "node:module";

/** The drawings that pictures are put together from, as the package calls them. */
const names = [
  "1st-place-medal",
  "abacus",
  "adhesive-bandage",
  "airplane-departure",
  "alarm-clock",
  "ambulance",
  "backpack",
  "balance-scale",
  "bar-chart",
  "basketball",
  "briefcase",
  "bullseye",
  "chart-decreasing",
  "chart-increasing",
  "chess-pawn",
  "clapping-hands",
  "clipboard",
  "cloud-with-rain",
  "crown",
  "crutch",
  "crystal-ball",
  "envelope",
  "fire",
  "flexed-biceps",
  "gem-stone",
  "gloves",
  "glowing-star",
  "goal-net",
  "handshake",
  "headphone",
  "high-voltage",
  "hiking-boot",
  "hourglass-done",
  "magnifying-glass-tilted-left",
  "megaphone",
  "memo",
  "money-bag",
  "open-book",
  "party-popper",
  "popcorn",
  "red-question-mark",
  "red-square",
  "rocket",
  "rose",
  "running-shirt",
  "running-shoe",
  "scarf",
  "seedling",
  "shield",
  "snowflake",
  "soccer-ball",
  "speech-balloon",
  "spiral-calendar",
  "sports-medal",
  "stadium",
  "stethoscope",
  "stopwatch",
  "studio-microphone",
  "t-shirt",
  "television",
  "thumbs-up",
  "trophy",
  "umbrella-with-rain-drops",
  "warning",
  "wrapped-gift",
  "yellow-square",
] as const;
export type ClipArt = (typeof names)[number];

/** Their side. */
const size = 32;

let drawings: Map<string, string> | undefined;

/** Cuts the few that are used out of nine megabytes: to parse the whole file would hold up a start. */
function readDrawings(): Map<string, string> {
  const file = readFileSync(
    createRequire(import.meta.url).resolve("@iconify-json/fluent-emoji-flat/icons.json"),
  );
  let at = 0; // in the file they are sorted, too
  return new Map(
    names.toSorted().map((name) => {
      at = file.indexOf(`"${name}": {`, at);
      const from = file.indexOf('"<', at);
      return [name, JSON.parse(file.toString("utf8", from, file.indexOf("\n", from)).replace(/,\s*$/, ""))];
    }),
  );
}

interface Place {
  /** Of its middle. */
  x: number;
  y: number;
  width: number;
  /** Degrees, clockwise. */
  turn?: number;
}

export function place(name: ClipArt, { x, y, width, turn = 0 }: Place): string {
  drawings ??= readDrawings();
  // A card of the referee is cut from a square.
  const [scale, half] = [width / size, size / 2];
  const wide = name.endsWith("-square") ? scale * 0.7 : scale;
  return `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${wide} ${scale}) translate(${-half} ${-half})">${drawings.get(name)}</g>`;
}
