/*
 * Drives the notice overlay through whole sequences of arrivals, taps and closings under fake
 * timers, and checks its mode and queue after each stretch of time. The times follow from the
 * overlay: 3 s of waiting for others, 6 s on the screen, and a question after three quick
 * closings.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { UnreadMessages } from "../../core/unread_messages.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { InAppNoticeOverlay } from "./in_app_notice_overlay.tsx";

/**
 * The asynchronous advance also lets promises settle, which is needed because the overlay awaits
 * its unread check before it shows a card.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1_000);

beforeEach(() => {
  vi.useFakeTimers();
  startWithEmptyPages();
});

function openOverlay() {
  const overlay = openController(new InAppNoticeOverlay());
  const opened: string[] = [];
  const notify = (...ids: string[]) => {
    for (const id of ids) overlay.addMessage({ id, title: id, content: "", onTap: () => opened.push(id) });
  };
  /** What is on the screen, and for how many notices. */
  const shown = () => [overlay.state.mode, overlay.state.queue.length];
  return { overlay, notify, shown, opened };
}

test("a burst is one card, and one that is shown grows with what follows", async () => {
  const { notify, shown } = openOverlay();
  notify("a");
  await seconds(2);
  // The second "b" is dropped by its id, and the wait that "a" began isn't prolonged: the card
  // comes at 3 s with three notices.
  notify("b", "b", "c");
  await seconds(1);
  expect(shown()).toEqual(["collection", 3]);
  await seconds(6);
  expect(shown()).toEqual(["none", 0]);

  notify("d");
  await seconds(3);
  expect(shown()).toEqual(["single", 1]);
  await seconds(5);
  // The card of "d" has 1 s left. "e" joins it without a wait and starts the 6 s anew, so it is
  // still there after 5 and gone after 6.
  notify("e");
  expect(shown()).toEqual(["collection", 2]);
  await seconds(5);
  expect(shown()).toEqual(["collection", 2]);
  await seconds(1);
  expect(shown()).toEqual(["none", 0]);
});

test("the notice after one that was closed has its own time", async () => {
  const { overlay, notify, shown } = openOverlay();
  notify("a");
  await seconds(4);
  overlay.dismiss();
  notify("b");
  await seconds(3);
  expect(shown()).toEqual(["single", 1]);
  // "b" came at 4 s and was shown at 7 s, so it stays until 13 s. The timer of "a" would have
  // ended at 9 s and must not take it along.
  await seconds(5.9);
  expect(shown()).toEqual(["single", 1]);
});

test("a tap opens what the newest is about", async () => {
  const { overlay, notify, shown, opened } = openOverlay();
  notify("a", "b");
  await seconds(3);
  overlay.openNewest();
  expect([opened, shown()]).toEqual([["b"], ["none", 0]]);
});

test("what was read meanwhile isn't announced any more, and everything else is", async () => {
  const { overlay, notify, shown } = openOverlay();
  Session.token = "t";
  // Stands in for the request, so that the backend reports nothing unread.
  const filling = UnreadMessages.refresh.fill(async () => 0);
  overlay.addMessage({ id: "chat", title: "", content: "", isUnread: true, onTap: () => {} });
  await seconds(3);
  expect(shown()).toEqual(["none", 0]);
  // The id is accepted again because the queue was emptied. Only this notice is marked as unread,
  // so it alone is withdrawn and "push" is left as a single card.
  overlay.addMessage({ id: "chat", title: "", content: "", isUnread: true, onTap: () => {} });
  notify("push");
  await seconds(3);
  expect(shown()).toEqual(["single", 1]);
  filling.dispose();
});

test("whoever closes three cards in a row is asked once whether he wants any more", async () => {
  const { overlay, notify, shown } = openOverlay();
  const closeCard = async () => {
    notify(String(Math.random()));
    await seconds(3);
    overlay.dismiss();
    // Longer than the 120 ms after which the question appears. The closings are 3.2 s apart, so
    // three of them span 6.4 s, within the 8 s that count.
    await seconds(0.2);
  };
  const mayOpenPage = AppRouter.markPlaceForPage();
  for (let count = 1; count <= 3; count++) await closeCard();
  expect([AppRouter.stack.top?.kind, mayOpenPage()]).toEqual(["dialog", true]);
  AppRouter.stack.pop("cancel");
  // Three closings again, but less than 60 s after the last question, so no dialog comes.
  for (let count = 1; count <= 3; count++) await closeCard();
  expect(AppRouter.stack.top?.kind).toBe("page");

  await seconds(60);
  for (let count = 1; count <= 3; count++) await closeCard();
  AppRouter.stack.pop("confirm");
  await seconds(0);
  notify("unwanted");
  expect(shown()).toEqual(["none", 0]);
});
