/*
 * Plays a crowd of five through `EnterMessages` on a fake clock and compares each change with its
 * exact time.
 */
import { expect, test, vi } from "vitest";
import { openController } from "../../kit/testing/open_controller.ts";
import { RoomMessage } from "../room/room_message.ts";
import { fakeLive } from "../testing/fake_live.ts";
import { EnterMessages } from "./enter_messages.ts";

// "a" is shown at once; of the four behind it only three may wait, so "b" drops out. Each stays
// 400 + 1000 ms and makes way after 500 more: 1400, then 1900. "e", with nobody behind it, stays
// 400 + 4000 ms, from 5700 to 10100.
test("each who enters is shown shortly while others wait, the last for longer; of a crowd only the newest", () => {
  vi.useFakeTimers({ now: 0 });
  const { live, events } = fakeLive();
  const messages = openController(new EnterMessages(live));
  const seen: string[] = [];
  messages.subscribe("", () => {
    const { text = "", isLeaving = false } = messages.current ?? {};
    seen.push(`${Date.now()} ${text}${isLeaving ? " leaves" : ""}`);
  });
  for (const userName of ["a", "b", "c", "d", "e"])
    events.emit({ kind: "enterMsg", message: RoomMessage.create({ userName, message: "来了" }) });
  vi.advanceTimersByTime(20_000);
  expect(seen).toEqual([
    "0 a来了",
    "1400 a来了 leaves",
    "1900 c来了",
    "3300 c来了 leaves",
    "3800 d来了",
    "5200 d来了 leaves",
    "5700 e来了",
    "10100 e来了 leaves",
    "10600 ",
  ]);
});
