/*
 * Takes RoomPurchase through its way from the tap to the payment, with a faked backend and pay
 * sheet. The tests answer the dialogs by popping them from AppRouter.stack, and change the shared
 * `detail` to let the broadcast end; the room learns of that with its next reload.
 */
import { lightFormat, subMinutes } from "date-fns";
import { expect, test, vi } from "vitest";
import { ChinaDate } from "../../core/date_time.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { showPaySheet } from "../../pay/show_pay_sheet.tsx";
import { LiveRoom } from "./live_room.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";
import { RoomPurchase } from "./room_purchase.ts";

// Vitest lifts this above the imports, so the purchase gets the fake as well.
vi.mock("../../pay/show_pay_sheet.tsx", () => ({ showPaySheet: vi.fn(async () => "success") }));

const dialog = { name: "", kind: "dialog" as const, render: () => null };
/**
 * The dialog comes only after the room has been fetched anew, so its arrival has to be polled for.
 */
const untilAsked = () => vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));

/** A room that has been on air for twenty minutes, behind its wall. */
function sellRoom() {
  startWithEmptyPages();
  // closeWithRoom finds the sheet by the name of the page that opened it, so a page with this name
  // must lie below.
  AppRouter.stack.push({ ...dialog, name: liveRoomPath, kind: "page" });
  Session.token = "t";
  // With less than one full minute on air confirmLateEntry wouldn't ask, and untilAsked would wait
  // in vain.
  const startTime = lightFormat(subMinutes(new ChinaDate(), 20), "yyyy-MM-dd HH:mm:ss");
  const detail = { liveId: 5, status: 1, watch: 3, price: 18, startTime };
  // The same object answers each request, so what a test changes in it shows in the next reply.
  fakeBackend({
    "/plan/app-live/room": () => accept(detail),
    "/user/usr-coupon-do/canUseCouponList": () => accept([]),
  });
  const room = openController(new LiveRoom(LiveRoomDetailModel.fromJson(detail)));
  const purchase = openController(new RoomPurchase(room));
  return { detail, room, purchase };
}

test("who comes late is asked whether he still wants to pay, and who has paid is let in", async () => {
  const { room, purchase } = sellRoom();
  const unlock = async (answer: string) => {
    const unlocking = purchase.unlock();
    await untilAsked();
    AppRouter.stack.pop(answer);
    // The phase is read after unlock has ended, as the elements are evaluated in order. The calls
    // add up over both answers.
    return [await unlocking, room.phase, vi.mocked(showPaySheet).mock.calls.length];
  };
  expect(await unlock("cancel")).toEqual([false, "wall", 0]);
  expect(await unlock("confirm")).toEqual([true, "opening", 1]);
});

test("what asks for money closes with the broadcast, after an order that is on its way", async () => {
  const { detail, room, purchase } = sellRoom();
  const end = async () => {
    detail.status = 2;
    await room.reload();
  };
  const asking = purchase.unlock();
  await untilAsked();
  await end();
  expect(await asking).toBe(false);

  detail.status = 1;
  await room.reload();
  // From here on the payment stays open as a dialog until something closes it.
  vi.mocked(showPaySheet).mockImplementation(async () => {
    await AppRouter.stack.push(dialog).result;
    return "cancel";
  });
  const paying = purchase.unlock();
  await untilAsked();
  AppRouter.stack.pop("confirm");
  await untilAsked();
  // While this guard stands, mayLeave refuses and closeWithRoom leaves the sheet open, as during
  // an order.
  const order = AppRouter.stack.top!.guardBack(() => false);
  await end();
  expect(AppRouter.stack.top?.kind).toBe("dialog");
  order.dispose();
  // Lifting the guard closes nothing by itself: closeWithRoom runs only when the room notifies
  // again.
  await room.reload();
  expect([await paying, AppRouter.stack.top?.name]).toEqual([false, liveRoomPath]);
});
