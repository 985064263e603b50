/*
 * Takes one room through four calls of `setAppointment`, checking each time what the call answers
 * and, once the user is logged in, what `bookedRooms` then holds.
 */
import { expect, test } from "vitest";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { bookedRooms, setAppointment } from "./appointments.ts";

test("members alone book rooms, and a booking changes when the backend has taken it", async () => {
  let reply = accept();
  const calls = fakeBackend({ "/plan/app-live/appointment": () => reply });
  Session.askForLogin.fill(async () => false);
  expect([await setAppointment([3], true), calls]).toEqual([false, []]);
  Session.token = "t";
  expect([await setAppointment([3], true), bookedRooms.has(3, false)]).toEqual([true, true]);
  // The failed request must leave the mark from the first booking, so the room still counts as
  // booked.
  reply = unreachable;
  expect([await setAppointment([3], false), bookedRooms.has(3, false)]).toEqual([false, true]);
  reply = accept();
  // The second argument of `has` is the opposite of what is expected, so the answer can only come
  // from the mark.
  expect([await setAppointment([3], false), bookedRooms.has(3, true)]).toEqual([true, false]);
  expect(calls.map(([, data]) => data)).toEqual(
    [1, 0, 0].map((appointment) => ({ roomIds: [3], appointment })),
  );
});
