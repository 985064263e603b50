/*
 * Checks where openLiveRoom leads when it may offer a choice. The fake backend answers with room 1
 * of expert "7" and a list of live rooms; the test then reads the top of the navigation stack.
 */
import { expect, test } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openLiveRoom } from "./open_live_room.ts";

const on = (liveId: number, expertId: string) => ({ liveId, expertId, status: 1 });

test.each([
  ["in several rooms", [on(1, "7"), on(2, "7")], "dialog"],
  ["in one", [on(1, "7"), on(2, "8")], liveRoomPath],
])("whoever wants to see an expert who is live %s", async (_, roomLivingList, expected) => {
  startWithEmptyPages();
  fakeBackend({ "/plan/app-live/room": () => accept({ ...on(1, "7"), roomLivingList }) });
  await openLiveRoom({ liveId: 1, expertId: "7", mayChoose: true });
  const { kind, name } = AppRouter.stack.top!;
  // Two rooms of expert "7" need a dialog; a second room of expert "8" doesn't count.
  expect(kind === "dialog" ? kind : name).toBe(expected);
});
