import { Dice } from "../world/dice.ts";
import { type ClipArt, place } from "./clip_art.ts";

type Pair = [large: ClipArt, small: ClipArt];

/** What stands in the pictures of each topic that a headline can have. */
const topics = {
  preview: [
    ["stadium", "soccer-ball"],
    ["soccer-ball", "high-voltage"],
    ["television", "popcorn"],
  ],
  goal: [
    ["goal-net", "soccer-ball"],
    ["soccer-ball", "bullseye"],
    ["running-shoe", "soccer-ball"],
  ],
  late: [
    ["stopwatch", "soccer-ball"],
    ["goal-net", "alarm-clock"],
    ["hourglass-done", "soccer-ball"],
  ],
  comeback: [
    ["rocket", "soccer-ball"],
    ["soccer-ball", "flexed-biceps"],
    ["chart-increasing", "fire"],
  ],
  win: [
    ["sports-medal", "soccer-ball"],
    ["soccer-ball", "party-popper"],
    ["clapping-hands", "soccer-ball"],
  ],
  draw: [
    ["handshake", "soccer-ball"],
    ["balance-scale", "soccer-ball"],
  ],
  save: [
    ["gloves", "soccer-ball"],
    ["goal-net", "gloves"],
    ["shield", "soccer-ball"],
  ],
  card: [
    ["red-square", "soccer-ball"],
    ["red-square", "yellow-square"],
  ],
  injury: [
    ["adhesive-bandage", "soccer-ball"],
    ["crutch", "running-shoe"],
    ["stethoscope", "t-shirt"],
  ],
  transfer: [
    ["t-shirt", "memo"],
    ["briefcase", "airplane-departure"],
    ["handshake", "money-bag"],
  ],
  table: [
    ["bar-chart", "soccer-ball"],
    ["chart-increasing", "1st-place-medal"],
    ["bar-chart", "trophy"],
  ],
  relegation: [
    ["chart-decreasing", "soccer-ball"],
    ["warning", "soccer-ball"],
  ],
  title: [
    ["trophy", "soccer-ball"],
    ["trophy", "crown"],
    ["trophy", "party-popper"],
  ],
  streak: [
    ["fire", "soccer-ball"],
    ["soccer-ball", "chart-increasing"],
  ],
  schedule: [
    ["spiral-calendar", "soccer-ball"],
    ["alarm-clock", "spiral-calendar"],
  ],
  training: [
    ["running-shoe", "stopwatch"],
    ["running-shirt", "soccer-ball"],
    ["clipboard", "running-shoe"],
  ],
  youth: [
    ["backpack", "soccer-ball"],
    ["seedling", "soccer-ball"],
    ["running-shoe", "glowing-star"],
  ],
  coach: [
    ["studio-microphone", "speech-balloon"],
    ["clipboard", "megaphone"],
  ],
  fans: [
    ["scarf", "megaphone"],
    ["stadium", "scarf"],
    ["clapping-hands", "scarf"],
  ],
  tactics: [
    ["clipboard", "soccer-ball"],
    ["chess-pawn", "soccer-ball"],
    ["clipboard", "magnifying-glass-tilted-left"],
  ],
  odds: [
    ["crystal-ball", "soccer-ball"],
    ["balance-scale", "bar-chart"],
    ["bar-chart", "magnifying-glass-tilted-left"],
  ],
  numbers: [
    ["abacus", "soccer-ball"],
    ["bar-chart", "magnifying-glass-tilted-left"],
  ],
  rain: [
    ["cloud-with-rain", "soccer-ball"],
    ["umbrella-with-rain-drops", "stadium"],
  ],
} satisfies Record<string, Pair[]>;

/** What a headline is about. */
export type Topic = keyof typeof topics;

/** What basketball plays with instead. */
const inBasketball: Partial<Record<ClipArt, ClipArt>> = {
  "soccer-ball": "basketball",
  "goal-net": "basketball",
  gloves: "shield",
};

const grounds = "#2f8f5b #2c6fb3 #d9694f #e8a93a #5f56b8 #16908f #47566b #3a93b8".split(" ");

const lines = {
  1: [
    '<circle cx="75" cy="50" r="30"/><path d="M75-60v220"/><circle cx="75" cy="50" r="1"/>',
    '<path d="M-10 12h150v200M-10 34h96v120M86 70a24 24 0 0 1 0 48"/>',
    '<path d="M12 200V10h200M12 26a16 16 0 0 0 16-16M60 10v52h90"/>',
  ],
  2: [
    '<circle cx="75" cy="50" r="22"/><path d="M75-60v220"/>',
    '<path d="M-10 6h70a62 62 0 0 1 0 96h-70M-10 34h54v40h-54M44 34a20 20 0 0 1 0 40"/>',
  ],
};

interface Cover {
  topic: string;
  sport: 1 | 2;
  shape: string;
  look: number;
}

/** One thing large and one small before it, slightly turned, on a ground with the lines of a pitch. */
export function drawCover({ topic, sport, shape, look }: Cover): string {
  const dice = new Dice("cover", topic, look);
  const pairs: Pair[] = topics[topic as Topic] ?? topics.preview;
  const [large, small] = pairs[look % pairs.length]!.map((art) =>
    sport === 2 ? (inBasketball[art] ?? art) : art,
  ) as Pair;
  const height = shape === "portrait" ? 200 : 100;
  const side = dice.pick([-1, 1]);
  const [x, y] = [75 - side * dice.int(8, 14), height / 2];
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="${height * 5}" viewBox="0 0 150 ${height}">
<path fill="${dice.pick(grounds)}" d="M0 0h150v${height}H0z"/>
<g fill="none" stroke="#fff" stroke-opacity=".28" stroke-width="2.5" transform="translate(0 ${y - 50})">${dice.pick(lines[sport])}</g>
${place(large, { x, y, width: 74, turn: side * dice.int(4, 14) })}
${large === small ? "" : place(small, { x: x + side * 40, y: y + 22, width: 40, turn: -side * dice.int(4, 16) })}</svg>`;
}
