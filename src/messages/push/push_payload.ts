import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { anyAsText, isJsonMap } from "../../core/json/schema.ts";

export interface PushPayload {
  /** Tells one push from another. */
  traceId: string;
  title: string;
  summary: string;
  /** Where it leads, as the JSON text of a jump; empty for nowhere. */
  extras: string;
}

export function readPushPayload(payload: unknown): PushPayload {
  const { title, summary, extraMap, traceId, rawExtras } = isJsonMap(payload) ? payload : {};
  const more = isJsonMap(rawExtras) ? rawExtras : {};
  return {
    traceId: anyAsText.fromJson(traceId || more.traceId),
    title: anyAsText.fromJson(title),
    summary: anyAsText.fromJson(summary),
    extras: extrasIn(extraMap),
  };
}

/** The jump stands under "slh", as text or as an object, or is the whole. */
function extrasIn(extraMap: unknown): string {
  const extras = typeof extraMap === "string" ? tryDecodeJsonMap(extraMap) : extraMap;
  if (!isJsonMap(extras)) return typeof extraMap === "string" && /^[{/]/.test(extraMap) ? extraMap : "";
  const { slh, path } = extras;
  if (typeof slh === "string") return slh;
  if (isJsonMap(slh)) return JSON.stringify(slh);
  return path ? JSON.stringify(extras) : "";
}

export function jumpPathOf(extras: string): string {
  const jump = tryDecodeJsonMap(extras);
  if (jump) return anyAsText.fromJson(jump.path);
  return extras.startsWith("/") ? extras : "";
}

/** The live room that a push announces to those who have booked it. */
export function liveStartIn(extras: string): { expertId: string; roomId: number } | null {
  const args = tryDecodeJsonMap(extras)?.arguments;
  if (!isJsonMap(args) || args.pushCode !== "roomAppointment") return null;
  const { expertId, roomId } = args;
  return typeof expertId === "string" && typeof roomId === "number" ? { expertId, roomId } : null;
}
