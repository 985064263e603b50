import { loadOrTell } from "../../kit/late_files.ts";
import { AppRouter } from "./app_router.ts";

/** Like `loadOrTell`, for files that open something: null is also given when the user has gone on meanwhile. */
export function loadToOpen<T extends object>(load: () => Promise<T>): () => Promise<T | null> {
  const loadFiles = loadOrTell(load);
  return async () => {
    const isStillHere = AppRouter.markPlaceForPage();
    const files = await loadFiles();
    return isStillHere() ? files : null;
  };
}
