import { pause } from "./pause.ts";

const firstWaitMs = 2_000;
const longestWaitMs = 60_000;

/** For files that nobody waits for, though the app can't do without: on a bad line they are asked for until they come. */
export async function untilLoaded<T>(load: () => Promise<T>): Promise<T> {
  for (let waitMs = firstWaitMs; ; waitMs = Math.min(2 * waitMs, longestWaitMs)) {
    try {
      return await load();
    } catch {
      await pause(waitMs);
    }
  }
}
