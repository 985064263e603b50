import { isJsonMap } from "./schema.ts";

/** The JSON object that `text` holds; null when it holds anything else. */
export function tryDecodeJsonMap(text: string): Record<string, unknown> | null {
  try {
    const json: unknown = JSON.parse(text);
    return isJsonMap(json) ? json : null;
  } catch {
    return null;
  }
}
