/*
 * Feeds gift events into GiftEffects and GiftNotices and checks what they show as a fake clock
 * moves on. One helper prepares the user, the catalog and the player, opens the view and emits the
 * first gifts; each test then drives the time itself.
 */
import { expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { Emitter } from "../../kit/emitter.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { LivePlayerController } from "../player/live_player_controller.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { RoomMessage } from "../room/room_message.ts";
import type { LiveRoomUiEvent } from "../room/room_message_store.ts";
import { FakeStreamPlayer } from "../testing/fake_stream_player.ts";
import { GiftEffects } from "./gift_effects.ts";
import { GiftNotices } from "./gift_notices.ts";

/** A room in which somebody gives the gifts with these ids, all at once. Those above 100 are the user's. */
async function give<View extends GiftEffects | GiftNotices>(
  makeView: (live: LivePageController) => View,
  ids: number[],
) {
  vi.useFakeTimers();
  // The same id as the sender of gifts above 100, which makes those the user's own.
  Object.assign(Session, { token: "t", userId: "7" });
  const gifts = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 101].map((id) => ({ id, name: String(id) }));
  fakeBackend({ "/user/app-gift/list": () => accept(gifts) });
  // GiftEffects looks the player up as it opens, so this has to come first.
  Container.put(LivePlayerController, new LivePlayerController(new FakeStreamPlayer()));
  const events = new Emitter<LiveRoomUiEvent>();
  const view = makeView({ messages: { events } } as unknown as LivePageController);
  openController(view);
  // Until it is seen, GiftEffects drops what it hears, so this comes before the first gifts.
  if (view instanceof GiftEffects) view.setSeen(true);
  const giveMore = (more: number[]) => {
    for (const id of more)
      events.emit({
        kind: "showGift",
        message: RoomMessage.create({ id, userId: id > 100 ? "7" : "8", message: "abc" }),
      });
  };
  giveMore(ids);
  return { view, giveMore };
}

test("of many gifts at once one shows after the other: the newest, and one's own", async () => {
  const { view: effects } = await give((live) => new GiftEffects(live), [1, 101, 999, 2, 3, 4, 5]);
  const seen: string[] = [];
  effects.subscribe("", () => seen.push(effects.current?.gift.name ?? "-"));
  await vi.advanceTimersByTimeAsync(0);
  effects.finish(effects.current!); // its animation has ended
  // The pause between two gifts lasts 300 ms, so one millisecond earlier nothing new has come.
  await vi.advanceTimersByTimeAsync(299);
  expect(seen).toEqual(["1", "-"]);
  await vi.advanceTimersByTimeAsync(20_000);
  // Gift 1 shows at once and 999 isn't in the catalog. Three may wait: 4 pushes out 2, and 5
  // pushes out 3, while 101 stays as the user's own.
  expect(seen.filter((name) => name !== "-")).toEqual(["1", "101", "4", "5"]);
});

test("what is given while one looks at something else isn't shown later", async () => {
  const { view: effects, giveMore } = await give((live) => new GiftEffects(live), [1, 2, 3]);
  await vi.advanceTimersByTimeAsync(0);
  effects.setSeen(false);
  giveMore([4, 5, 6]);
  // Long enough for the pause after gift 1 to end with nobody waiting, so that gift 7 can later
  // show without delay.
  await vi.advanceTimersByTimeAsync(10_000);
  effects.setSeen(true);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(effects.current).toBeNull();
  giveMore([7]);
  await vi.advanceTimersByTimeAsync(0);
  expect(effects.current?.gift.id).toBe(7);
});

test("up to four notices show at once, and the others follow", async () => {
  const { view: notices } = await give((live) => new GiftNotices(live), [1, 2, 3, 4, 5]);
  const names = () => notices.shown.map(({ gift, count }) => `${gift.name} x${count}`);
  await vi.advanceTimersByTimeAsync(5_999);
  expect(names()).toEqual(["1 x1", "2 x1", "3 x1", "4 x1"]);
  await vi.advanceTimersByTimeAsync(1);
  // The first notice to go makes room for 5; the other three go in the same millisecond.
  expect(names()).toEqual(["5 x1"]);
});
