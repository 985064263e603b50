/*
 * Checks where the alert for begun live rooms ends up among the open pages. The first test lets a
 * room and an alert overtake each other by answering their requests in reverse; the second covers
 * an alert with a page and then lets another room begin. Both read the order of the routes, lowest
 * first.
 */
import { act } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, slowBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { Container } from "../../kit/container.ts";
import { enterLiveRoom } from "../../live/room/enter_live_room.ts";
import { LiveAppointmentAlertController } from "./live_appointment_alert.tsx";
import { LiveAppointmentReminder } from "./live_appointment_reminder.ts";

test.each([
  ["goes when it is about this room", 1, ["page", "page"]],
  ["stays below when it is about another one", 2, ["page", "dialog", "page"]],
])(
  "a room that the user waits for opens over an alert that comes meanwhile, which %s",
  async (_, begun, open) => {
    startWithEmptyPages();
    renderPage();
    const { calls } = slowBackend();
    const answer = (call: number, liveId: number) =>
      act(async () => calls[call]!.answer(accept({ liveId, status: 1, userAppointment: 1 })));
    // Its request is call 0 and stays unanswered, while the reminder's becomes call 1. Answering 1
    // first puts the alert up before the room opens.
    void enterLiveRoom({ liveId: 1 });
    await act(
      async () => void Container.find(LiveAppointmentReminder).enqueue({ expertId: "7", roomId: begun }),
    );
    await answer(1, begun);
    expect(AppRouter.stack.top?.kind).toBe("dialog");
    await answer(0, 1);
    expect(AppRouter.stack.top?.name).toBe(liveRoomPath);
    // In the room it announces the alert closes itself; an alert for room 2 remains between the
    // two pages.
    expect(AppRouter.stack.routes.map(({ kind }) => kind)).toEqual(open);
  },
);

test("an alert that lies below a page comes to the top when another room begins", async () => {
  startWithEmptyPages();
  renderPage();
  // Echoes the id that was asked for, so that rooms 2 and 3 can be told apart.
  fakeBackend({
    "/plan/app-live/room": (data) =>
      accept({ liveId: (data as { id: number }).id, status: 1, userAppointment: 1 }),
  });
  const remind = (roomId: number) =>
    act(() => Container.find(LiveAppointmentReminder).enqueue({ expertId: "7", roomId }));
  await remind(2);
  act(() => void AppRouter.push("/my/about"));
  await remind(3);
  // The old dialog between the pages is gone, and a new one on top stands for both rooms.
  expect(AppRouter.stack.routes.map(({ kind }) => kind)).toEqual(["page", "page", "dialog"]);
  const shown = () => Container.find(LiveAppointmentAlertController).rooms.map(({ liveId }) => liveId);
  await vi.waitFor(() => expect(shown()).toEqual([2, 3]));
});
