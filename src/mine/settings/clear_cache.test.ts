/*
 * Checks the clearing of caches twice in a row, first with success and then with a failure, and
 * compares the toasts of both at the end.
 */
import { expect, test, vi } from "vitest";
import { keptLaunchPictures } from "../../core/storage/kept_launch_pictures.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Toasts } from "../../kit/toast.ts";
import { Files } from "../../platform/files.ts";
import { clearAllCaches } from "./clear_cache.ts";

test("what can be fetched again goes, the user's files stay, and a failure is told", async () => {
  const toasts = vi.spyOn(Toasts, "show").mockReturnValue();
  // Two files lie below cache and one below documents, which is why 0, 0 and 1 files are expected
  // afterwards.
  for (const path of ["cache/launch/adverts/a", "cache/images/covers/1", "documents/logs/app"])
    await Files.write(path, "x");
  await StorageService.write(keptLaunchPictures.adverts, ["a"]);
  await clearAllCaches();
  expect(StorageService.read(keptLaunchPictures.adverts)).toBeNull();
  const left = await Promise.all(
    ["cache/launch/adverts", "cache/images/covers", "documents/logs"].map((folder) => Files.list(folder)),
  );
  expect(left.map(({ length }) => length)).toEqual([0, 0, 1]);
  // From here the removal rejects. The second call still resolves, because the error ends in a
  // toast.
  vi.spyOn(Files, "removeFolder").mockRejectedValue(new Error("busy"));
  await clearAllCaches();
  expect(toasts.mock.calls.map(([text]) => text)).toEqual(["已清除缓存", "缓存未能清除，请稍后重试"]);
});
