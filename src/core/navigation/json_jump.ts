import { isJsonMap } from "../json/schema.ts";

export interface Jump {
  path: string;
  /** A map, or the id that the page is for. */
  args: unknown;
}

/**
 * Reads where a server text leads: a JSON record with path, arguments (or params) and title, a bare path or a web
 * address. Null when it leads nowhere.
 */
export function readJump(text: string): Jump | null {
  const bare: Jump = { path: text.trim(), args: {} };
  if (bare.path === "") return null;
  const json = tryDecode(text);
  if (json === null) return null;
  if (!isJsonMap(json)) return bare;
  const path = json.path ?? "";
  const title = json.title ?? undefined;
  if (typeof path !== "string" || (title !== undefined && typeof title !== "string")) return bare;
  const args = json.arguments ?? json.params ?? {};
  return { path: path.trim(), args: title !== undefined && isJsonMap(args) ? { ...args, title } : args };
}

function tryDecode(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
