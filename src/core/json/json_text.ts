import { isJsonMap } from "./schema.ts";

/** The JSON object that `text` holds; null when it holds anything else. */
export function tryDecodeJsonMap(text: string): Record<string, unknown> | null {
  if (!/^\s*\{/.test(text)) return null; // an attempt that fails takes long, and most texts of a chat are plain
  try {
    const json: unknown = JSON.parse(text);
    return isJsonMap(json) ? json : null;
  } catch {
    return null;
  }
}

/** Whether two records of one model hold the same. */
export const isSameRecord = (a: unknown, b: unknown): boolean => JSON.stringify(a) === JSON.stringify(b);
