/*
 * Checks which stored advert and which guide a start would show, with a fixed clock and entries
 * written straight into the storage.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { StorageService } from "../../core/storage/storage_service.ts";
import { pickGuide, pickLaunchAdvert } from "./launch_choice.ts";

beforeEach(async () => {
  vi.useFakeTimers({ now: new Date("2025-03-01T12:00:00+08:00") });
  // Removes what an earlier test stored; a leftover guide record would change the next choice.
  for (const key of ["launch", "guide", "guideLocalImgVersion", "guideRecord"])
    await StorageService.remove(key);
});

test("of the adverts whose time it is, the first by its place shows", async () => {
  // Advert 1 starts a second from now and 3 ended a second ago. Of 4 and 5, which are both
  // running, 5 wins, as its `sort` of 2 comes before 3.
  const stored = [
    { id: 1, sort: 1, startTime: "2025-03-01 12:00:01", endTime: "2025-04-01 00:00:00" },
    { id: 2, sort: 0, endTime: "" },
    { id: 3, sort: 0, endTime: "2025-03-01 11:59:59" },
    { id: 4, sort: 3, endTime: "2025-04-01 00:00:00" },
    { id: 5, sort: 2, startTime: "2025-02-01 00:00:00", endTime: "2025-04-01 00:00:00" },
  ];
  // "{" is no valid JSON: a broken entry is skipped and doesn't cost the others their chance.
  await StorageService.write("launch", ["{", ...stored.map((advert) => JSON.stringify(advert))]);
  expect(pickLaunchAdvert()?.id).toBe(5);
  await StorageService.write("launch", ["{"]);
  expect(pickLaunchAdvert()).toBeNull();
});

test("the built-in guide comes once, also after an update; then new ones of the server, when their wait is over", async () => {
  const page = (imgUrl: string, version: number, duration = 0) =>
    JSON.stringify({ imgUrl, content: JSON.stringify({ version, duration }) });
  // Version 9 has a blank picture and drops out, so 5 is the newest. Its two pages wait for the
  // longer of their durations, 30 minutes.
  await StorageService.write("guide", [page("/3", 3), page("/5a", 5, 30), page(" ", 9), page("/5b", 5)]);
  expect(pickGuide()?.pictures).toHaveLength(4);

  const readBuiltIn = (readTime: string) =>
    StorageService.writeJson("guideLocalImgVersion", { appVersion: "0.9", version: "1", readTime });
  // Ten minutes have passed since the built-in guide, fewer than 30. At 11:30 it is exactly 30,
  // which is enough.
  await readBuiltIn("2025-03-01T11:50:00");
  expect(pickGuide()).toBeNull();
  await readBuiltIn("2025-03-01T11:30:00");
  expect(pickGuide()).toEqual({ recordKey: "guideRecord", version: 5, pictures: ["/5a", "/5b"] });

  await StorageService.writeJson("guideRecord", { version: "5" });
  expect(pickGuide()).toBeNull();
});
