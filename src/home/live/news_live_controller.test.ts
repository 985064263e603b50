import { expect, test, vi } from "vitest";
import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { onAir } from "../../live/room/live_room_api.ts";
import { NewsLiveController } from "./news_live_controller.ts";

test("the list hears at once of a room that has ended", async () => {
  let status = onAir;
  fakeBackend({ "/plan/app-live/roomList": () => accept([{ liveId: 7, status }]) });
  const page = openController(new NewsLiveController());
  await vi.waitFor(() => expect(page.rooms.data).toMatchObject([{ status: onAir }]));
  status = 2;
  AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded);
  await vi.waitFor(() => expect(page.rooms.data).toMatchObject([{ status: 2 }]));
});
