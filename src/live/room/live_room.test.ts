import { expect, test, vi } from "vitest";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { LiveRoom } from "./live_room.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";

test("a room that is over doesn't begin again with a reply that comes late", async () => {
  vi.useFakeTimers();
  const { calls, answer } = slowBackend();
  const room = new LiveRoom(LiveRoomDetailModel.create({ liveId: 5, status: 1, watch: 1 }));
  const reloads = [room.reload(), room.reload()];
  calls.reverse();
  await answer("room", { liveId: 5, status: 2 });
  await answer("room", { liveId: 5, status: 1, watch: 1, url: "a" });
  expect(await Promise.all(reloads)).toEqual([null, ""]);
  expect(room.isOver).toBe(true);
});
