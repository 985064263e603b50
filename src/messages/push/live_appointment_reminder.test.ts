/*
 * Runs LiveAppointmentReminder on fake timers against a faked room endpoint and an almost empty
 * page stack. The tests change what lies on the stack before, during or after the room request,
 * because the reminder looks at the stack both before it asks the server and again once the reply
 * is there. The result of enqueue tells whether the user was told, and the top of the stack shows
 * whether the alert is open.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { LiveRoomDetailModel } from "../../live/room/live_room_api.ts";
import { LiveAppointmentAlertController } from "./live_appointment_alert.tsx";
import { LiveAppointmentReminder } from "./live_appointment_reminder.ts";

/**
 * Only room 1 is both on air and booked. Rooms 2 and 3 fail by their status, room 4 by its
 * booking, and an id that isn't listed, such as 9, yields no room at all.
 */
const rooms: Record<number, object> = {
  1: { liveId: 1, status: 1, userAppointment: 1 },
  2: { liveId: 2, status: 0, userAppointment: 1 },
  3: { liveId: 3, status: 2, userAppointment: 1 },
  4: { liveId: 4, status: 1, userAppointment: 0 },
};

beforeEach(() => {
  vi.useFakeTimers();
  startWithEmptyPages();
  fakeBackend({ "/plan/app-live/room": (data) => accept(rooms[(data as { id: number }).id]) });
});

/**
 * A new reminder for each call has an idle queue and remembers no earlier start, so calls in a row
 * need no advance of the clock between them.
 */
const remind = (roomId: number) =>
  openController(new LiveAppointmentReminder()).enqueue({ expertId: "7", roomId });

test("only a booked room that is on air is announced, and not to who is in it", async () => {
  expect([await remind(2), await remind(3), await remind(4), await remind(9)]).toEqual([
    false,
    false,
    false,
    false,
  ]);
  // A page is on top, so the reminder may interrupt; the refusal comes from the user being in room
  // 1.
  AppRouter.stack.push({
    name: "/expertLive/expertLivePage",
    kind: "page",
    arguments: { liveId: 1 },
    render: () => null,
  });
  expect(await remind(1)).toBe(false);
  AppRouter.stack.pop();
  expect([await remind(1), AppRouter.stack.top?.kind]).toEqual([true, "dialog"]);
});

test("who has entered the room before the server describes it isn't told of it", async () => {
  fakeBackend({
    "/plan/app-live/room": async () => {
      // The first look at the stack has passed by now. Only the second look, after the reply, can
      // notice the room page.
      void AppRouter.open(liveRoomPath, { liveId: 1 });
      return accept(rooms[1]);
    },
  });
  expect([await remind(1), AppRouter.stack.top?.kind]).toEqual([false, "page"]);
});

test("whoever answers a question is told after it, and an open alert takes another room", async () => {
  // A dialog other than the alert holds the reminder back for as long as it is open, here a whole
  // minute.
  const question = AppRouter.stack.push({ name: "", kind: "dialog", render: () => null });
  const told = remind(1);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(AppRouter.stack.top).toBe(question);
  question.close();
  expect(await told).toBe(true);

  const alert = openController(
    new LiveAppointmentAlertController([LiveRoomDetailModel.create({ liveId: 8 })]),
    LiveAppointmentAlertController,
  );
  await remind(1);
  // This second reminder knows nothing of the first, so it adds room 1 again; the list must still
  // hold it once.
  await remind(1);
  expect(alert.rooms.map(({ liveId }) => liveId)).toEqual([8, 1]);
});

test("a push and a message about the same start tell the user once", async () => {
  const reminder = openController(new LiveAppointmentReminder());
  const [first, second] = [1, 1].map((roomId) => reminder.enqueue({ expertId: "7", roomId }));
  expect(await first).toBe(true);
  AppRouter.stack.pop();
  // The second check starts 300 ms after the first has ended, so without this step it would never
  // settle.
  await vi.advanceTimersByTimeAsync(1_000);
  expect(await second).toBe(false);
});
