/*
 * Runs the live page's controller without a view, against a faked backend whose room list also
 * answers for the booked rooms. Tests that depend on loaded data wait for it first, then send an
 * event, change bookedRooms or refresh the page. What they check is the state that the controller
 * exposes to its view.
 */
import { expect, test, vi } from "vitest";
import { bookedRooms } from "../../account/follow/appointments.ts";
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
  // The handler reads this variable at each request, so the 2 reaches the page only if the event
  // makes it ask again.
  status = 2;
  AppEventBus.emit(EventBusMsgType.liveListRefreshNeeded);
  await vi.waitFor(() => expect(page.rooms.data).toMatchObject([{ status: 2 }]));
});

test("a room that is booked comes first at once; only one that isn't listed here is asked for", async () => {
  let booked = [1, 2, 3, 4, 5];
  const roomsWith = (ids: number[]) =>
    accept(ids.map((liveId) => ({ liveId, userAppointment: Number(booked.includes(liveId)) })));
  fakeBackend({
    "/plan/app-live/roomList": (data) =>
      roomsWith((data as { type: number }).type === 4 ? booked : [1, 2, 3, 4, 5, 6, 7]),
  });
  const page = openController(new NewsLiveController());
  const shown = () => page.shownAppointments.map(({ liveId }) => liveId);
  await vi.waitFor(() => expect([page.rooms.isCurrent, shown()]).toEqual([true, [1, 2, 3, 4, 5]]));
  // Room 6 is among the seven listed, so it goes in front without a request, and 5 drops out of
  // the five shown.
  bookedRooms.set([6], true);
  expect(shown()).toEqual([6, 1, 2, 3, 4]);
  // Neither room is booked now, so both are filtered out; 5 is back because the list kept all six.
  bookedRooms.set([1, 6], false);
  expect(shown()).toEqual([2, 3, 4, 5]);
  booked = [2, 9];
  bookedRooms.set([9], true);
  await vi.waitFor(() => expect(shown()).toEqual([2, 9]));
});

test("what he has booked elsewhere moves no room under his finger, unless he refreshes the page", async () => {
  fakeBackend({ "/plan/app-live/roomList": () => accept([{ liveId: 7 }]) });
  const page = openController(new NewsLiveController());
  // Without this the page counts as unseen, and holdsAtTop would stay false.
  page.setSeen(true);
  await vi.waitFor(() => expect(page.appointments.isCurrent).toBe(true));
  await page.appointments.reload();
  expect(page.scroll.holdsAtTop).toBe(true);
  await page.refresher.refresh();
  expect(page.scroll.holdsAtTop).toBe(false);
});

test("another order of the rooms leaves them unfolded", () => {
  fakeBackend({});
  const page = openController(new NewsLiveController());
  page.toggleExpanded();
  page.selectRoomTab(page.roomTabs.at(-1)!);
  expect(page.isExpanded).toBe(true);
});
