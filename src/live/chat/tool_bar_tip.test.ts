/*
 * Takes one ToolBarTip through a whole story, with a fake room and a fake clock. Each step starts
 * from the state that the last one left, so their order matters.
 */
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { SeverChatMessageType } from "../room/room_message.ts";
import { fakeLive } from "../testing/fake_live.ts";
import { ToolBarTip } from "./tool_bar_tip.ts";

const { kefuTipAnimation: service, cartTipAnimation: cart } = SeverChatMessageType;

test("a host points at one button at a time, and only at what the user sees", () => {
  vi.useFakeTimers();
  startWithEmptyPages();
  const { live, hear } = fakeLive();
  const tip = openController(new ToolBarTip(live));
  // An empty object will do, as buttons are only stored and compared by identity.
  tip.offer("service", {} as HTMLElement);
  const onWriting = tip.offer("cart", {} as HTMLElement);
  const point = (type: number, message = "") => {
    hear({ type, message });
    return tip.shown;
  };
  expect(point(service)).toBeNull(); // the room is covered
  AppRouter.stack.push({ name: liveRoomPath, kind: "page", render: () => null });

  expect(point(service)).toBe("service");
  vi.advanceTimersByTime(2_000);
  point(service, "有问题问我");
  // The second tip started the three seconds anew: this is 4,999 ms after the first, whose own
  // time would have ended at 3,000.
  vi.advanceTimersByTime(2_999);
  expect([tip.shown, tip.texts]).toEqual(["service", { service: "有问题问我", cart: "查看购物车" }]);
  expect(point(cart)).toBe("cart");
  vi.advanceTimersByTime(3_000);
  expect(tip.shown).toBeNull();

  const onLeaving = tip.offer("cart", {} as HTMLElement); // the room is back before its old page has gone
  // The old button's cleanup finds another one registered under "cart" and leaves it there.
  onWriting();
  expect(point(cart)).toBe("cart");
  onLeaving();
  // Removing a button doesn't clear what is shown, so without this the next line would still see
  // "cart".
  tip.hide();
  expect(point(cart)).toBeNull();
});
