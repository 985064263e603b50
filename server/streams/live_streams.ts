import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Content } from "../answers.ts";
import { remember } from "../world/remember.ts";

const segmentMs = 2_000;
const shownSegments = 5;
/** What a second is in the clock of the picture and in that of the sound. */
const ticksPerSecond = [25, 48_000];

/** What is to be seen: a match, or the expert with this id, who talks in a studio. Some are filmed upright, with a phone. */
const clips = [
  "football",
  "football_upright",
  "basketball",
  "basketball_upright",
  "talk_1001",
  "talk_1008_upright",
  "talk_1015",
  "talk_1022_upright",
] as const;
type StreamClip = (typeof clips)[number];
export const findClip = (name: string | null): StreamClip | undefined => clips.find((clip) => clip === name);

/**
 * How the streams do: "stalled" ones bring nothing new, "broken" ones nothing that can be played, and of those that are
 * "coming" the backend doesn't know the address yet.
 */
type StreamState = "playing" | "coming" | "stalled" | "ended" | "gone" | "broken";

interface Trouble {
  state: StreamState;
  since: number;
  until: number;
}

const missing: Content = { status: 404, type: "text/plain", body: "" };

/**
 * Live streams of matches and rooms: each repeats a drawn scene for ever. Its clip is a fragmented MP4 file (H.264, AAC)
 * of eight seconds, in which picture and sound end together, with a fragment for every two seconds.
 */
export class LiveStreams {
  private readonly clips = new Map<StreamClip, Buffer[]>();
  private readonly startedAt = Date.now();
  private readonly troubles = new Map<string, Trouble>();
  /** Part of every address: what has moved no longer answers at the old one. */
  private place = 1;

  /** `name` tells the streams apart for those who order trouble. */
  addressOf(clip: StreamClip, name: string): string {
    if (this.troubleOf(name).state === "coming") return "";
    return `/streams/live.m3u8?${new URLSearchParams({ clip, name, place: String(this.place) })}`;
  }

  move(): void {
    this.place++;
  }

  /** Without a name, all streams. */
  set(state: StreamState, { name = "", forMs = Number.POSITIVE_INFINITY } = {}): void {
    if (name === "") this.troubles.clear();
    const now = Date.now();
    this.troubles.set(name, { state, since: now, until: now + forMs });
  }

  playlist(query: URLSearchParams): Content {
    const { state, since } = this.troubleOf(query.get("name"));
    if (state === "gone" || query.get("place") !== String(this.place)) return missing;
    const now = state === "stalled" || state === "ended" ? since : Date.now();
    // As many segments as a stream has that has been on air for a while, also right after the start.
    const next = Math.floor((now - this.startedAt) / segmentMs) + shownSegments;
    const numbers = Array.from({ length: shownSegments }, (_, index) => next - shownSegments + index);
    const lines = [
      "#EXTM3U",
      "#EXT-X-VERSION:7",
      `#EXT-X-TARGETDURATION:${segmentMs / 1_000}`,
      `#EXT-X-MEDIA-SEQUENCE:${numbers[0]}`,
      `#EXT-X-MAP:URI="start.mp4?${query}"`,
      ...numbers.flatMap((number) => [
        `#EXTINF:${segmentMs / 1_000},`,
        `segment.m4s?${query}&number=${number}`,
      ]),
      ...(state === "ended" ? ["#EXT-X-ENDLIST"] : []),
    ];
    return { type: "application/vnd.apple.mpegurl", body: lines.join("\n") };
  }

  /** What stands before the first segment. */
  start(query: URLSearchParams): Content {
    return { type: "video/mp4", body: this.clip(query)[0]! };
  }

  segment(query: URLSearchParams): Content {
    const { state } = this.troubleOf(query.get("name"));
    if (state === "gone") return missing;
    if (state === "broken") return { type: "video/mp4", body: "broken" };
    const [, ...segments] = this.clip(query);
    const number = Number(query.get("number"));
    const seconds = (Math.floor(number / segments.length) * segments.length * segmentMs) / 1_000;
    return { type: "video/mp4", body: laterBy(seconds, segments[number % segments.length]!) };
  }

  private troubleOf(name: string | null): Trouble {
    const trouble = this.troubles.get(name ?? "") ?? this.troubles.get("");
    return trouble && Date.now() < trouble.until ? trouble : { state: "playing", since: 0, until: 0 };
  }

  private clip(query: URLSearchParams): Buffer[] {
    const clip = findClip(query.get("clip")) ?? "football";
    return remember(this.clips, clip, () => readClip(clip));
  }
}

/** The start of a fragmented MP4 file, then its fragments. */
function readClip(clip: StreamClip): Buffer[] {
  const file = readFileSync(join(import.meta.dirname, `${clip}.mp4`));
  const cuts = [0];
  for (let at = 0; at < file.length; at += file.readUInt32BE(at))
    if (file.toString("latin1", at + 4, at + 8) === "moof") cuts.push(at);
  return cuts.map((from, index) => file.subarray(from, cuts[index + 1]));
}

/** Moves the times at which picture and sound of a fragment begin, so that the repetition goes on where it ended. */
function laterBy(seconds: number, fragment: Buffer): Buffer {
  const moved = Buffer.from(fragment);
  let at = 0;
  for (const ticks of ticksPerSecond) {
    at = moved.indexOf("tfdt", at) + 8; // the box's name, its version and flags
    moved.writeBigUInt64BE(moved.readBigUInt64BE(at) + BigInt(seconds * ticks), at);
  }
  return moved;
}
