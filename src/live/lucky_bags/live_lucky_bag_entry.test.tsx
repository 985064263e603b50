/*
 * Checks that the result of a lucky bag and the page of its prize reach the user even when other
 * things open around them. The first test sends a result through the room's emitter into
 * useBagResults; the second claims a prize from the dialog and lets a question appear before the
 * page opens.
 */
import { act, fireEvent, renderHook, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { Emitter } from "../../kit/emitter.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Unasked } from "../../kit/unasked.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { fakeLive } from "../testing/fake_live.ts";
import { openBagResult } from "./live_bag_result_dialog.tsx";
import { useBagResults } from "./live_lucky_bag_entry.tsx";
import { LuckyBag } from "./lucky_bag.ts";
import type { RoomBags } from "./room_bags.ts";

test("a room that the user waits for doesn't take the result of a lucky bag, and the prize, from him", () => {
  startWithEmptyPages();
  // showResult opens the dialog only over a live room, so one has to be on the stack.
  void AppRouter.open(liveRoomPath);
  const results = new Emitter<LuckyBag>();
  const { live } = fakeLive({ bags: { results } as RoomBags });
  renderHook(() => useBagResults(live, async () => {}));
  // Stands for a room that is still loading and would open later; the dialog has to make this mark
  // invalid.
  const mayOpenPage = AppRouter.markPlaceForPage();
  Unasked.run(() => results.emit(new LuckyBag(live, 3, () => {}))); // as when its first answer was lost
  expect([AppRouter.stack.top?.kind, mayOpenPage()]).toEqual(["dialog", false]);
});

test("what has been won opens also when the app has asked something meanwhile", async () => {
  vi.useFakeTimers();
  const prizeList = [{ id: 1, plan: { planId: 8 } }];
  const bag = { id: 3, status: 2, join: 1, prized: 1, received: 0, prizeType: 1, prizeId: 1, prizeList };
  // Each answer is a fresh copy, so the claim below shows in the LuckyBag only after it loads
  // again.
  fakeBackend({
    "/plan/app-live/bagInfo": () => accept({ ...bag }),
    "/plan/app-live/bagReceivePrize": () => {
      bag.received = 1;
      return accept();
    },
  });
  const luckyBag = openController(new LuckyBag(fakeLive().live, 3, () => {}));
  await luckyBag.load();
  const { unmount } = renderPage();
  act(() => void openBagResult(luckyBag, async () => {}));
  fireEvent.click(screen.getByRole("button", { name: /领取并查看/ }));
  // The prize opens 2 seconds after the claim; the question comes halfway, after the first of
  // them.
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  act(() => void Unasked.run(() => askUser({ content: "开启通知?" })));
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  expect(AppRouter.currentRoute).toBe("/expert/viewpoint");
  unmount();
  await vi.advanceTimersByTimeAsync(10_000); // until the toast has gone
});
