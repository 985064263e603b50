import { tryDecodeJsonMap } from "../json/json_text.ts";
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
  if (bare.path === "" || bare.path === "null") return null;
  const record = tryDecodeJsonMap(text);
  const path = record?.path ?? "";
  const title = record?.title ?? undefined;
  if (!record || typeof path !== "string" || (title !== undefined && typeof title !== "string")) return bare;
  const args = record.arguments ?? record.params ?? {};
  if (!isJsonMap(args)) return { path: path.trim(), args };
  return { path: path.trim(), args: title === undefined ? args : { ...args, title } };
}
