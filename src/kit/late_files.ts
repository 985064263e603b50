import { pause } from "./pause.ts";
import { showToastMessage } from "./toast.ts";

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

/** For files that the user's tap needs: he is told when they don't come, and null is given. */
export const loadedOrTold = <T>(load: () => Promise<T>): Promise<T | null> =>
  load().catch(() => {
    showToastMessage("加载失败");
    return null;
  });
