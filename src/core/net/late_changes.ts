import type { Emitter } from "../../kit/emitter.ts";
import type { ApiResponse } from "./api_response.ts";

/** What `load` brings, with the changes that were made while it was on its way: the reply may be older. */
export async function withLateChanges<T, Change>(
  changes: Emitter<Change>,
  load: () => Promise<ApiResponse<T>>,
  change: (data: T, made: readonly Change[]) => T,
): Promise<ApiResponse<T>> {
  const made: Change[] = [];
  const listener = changes.on((one) => made.push(one));
  const reply = await load();
  listener.dispose();
  return reply.success ? { ...reply, data: change(reply.data, made) } : reply;
}
