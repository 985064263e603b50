import { lightFormat, subMinutes } from "date-fns";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { showPaySheet } from "../../pay/show_pay_sheet.tsx";
import { LiveRoom } from "./live_room.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";
import { RoomPurchase } from "./room_purchase.ts";

vi.mock("../../pay/show_pay_sheet.tsx", () => ({ showPaySheet: vi.fn(async () => "success") }));

test("who comes late is asked whether he still wants to pay, and who has paid is let in", async () => {
  startWithEmptyPages();
  Session.token = "t";
  const startTime = lightFormat(subMinutes(Date.now(), 20), "yyyy-MM-dd HH:mm:ss");
  const detail = { liveId: 5, status: 1, watch: 3, price: 18, startTime };
  fakeBackend({
    "/plan/app-live/room": () => accept(detail),
    "/user/usr-coupon-do/canUseCouponList": () => accept([]),
  });
  const room = openController(new LiveRoom(LiveRoomDetailModel.fromJson(detail)));
  const purchase = openController(new RoomPurchase(room));
  const unlock = async (answer: string) => {
    const unlocking = purchase.unlock();
    await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
    AppRouter.stack.pop(answer);
    return [await unlocking, room.phase, vi.mocked(showPaySheet).mock.calls.length];
  };
  expect(await unlock("cancel")).toEqual([false, "wall", 0]);
  expect(await unlock("confirm")).toEqual([true, "opening", 1]);
});
