/*
 * Collects the picture addresses from several lists and settings, then asks the backend's own
 * content handlers for each and checks that a clean drawing comes back.
 */
import { expect, test } from "vitest";
import { createBackend } from "../demo.ts";

test("every picture that the lists name is there", async () => {
  const backend = createBackend();
  const ask = async (path: string, data: object = {}) => (await backend.answer(path, data, {})).d;
  const rooms = (await ask("/plan/app-live/roomList")) as { matchId: number }[];
  const matchId = rooms.find((room) => room.matchId > 0)?.matchId;
  const replies = [
    rooms,
    await ask("/info/app-do/listByClass", { pageSize: 40 }),
    await ask("/plan/app-expert-do/expertHot", { sportsId: 1, type: 0 }),
    await ask("/match/app-match-do/lineup", { matchId }),
    ...["news", "homepage_foot", "homepage_bas", "app_home_ai_menu", "app_marking", "app_live_lbt"].map(
      (id) => backend.configList(id, "http://demo"),
    ),
  ];
  const addresses = JSON.stringify(replies).match(/(?<="|http:\/\/demo)\/demo\/[^"]+\.svg[^"]*/g)!;
  // Guards against passing with hardly any addresses found.
  expect(addresses.length).toBeGreaterThan(60);
  for (const address of new Set(addresses)) {
    const [path, query] = address.split("?") as [string, string?];
    const { status = 200, body } = backend.contents.get(path)!(new URLSearchParams(query));
    // The address is compared along with the status so that a failure names the picture.
    expect([address, status]).toEqual([address, 200]);
    expect(body).not.toMatch(/undefined|NaN|null/);
  }
});
