import { expect, test, vi } from "vitest";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { SeverChatMessageType } from "../room/room_message.ts";
import { fakeLive } from "../testing/fake_live.ts";
import { RoomGoods } from "./room_goods.ts";

const { pushPlan, pushPack } = SeverChatMessageType;

async function openGoods(labels: object) {
  fakeBackend({ "/plan/app-live/shopListByLabel": () => accept(labels) });
  const { live, events } = fakeLive();
  const goods = openController(new RoomGoods(live));
  await vi.waitFor(() => expect(goods.loaded.isCurrent).toBe(true));
  const show = (id: number, type: number = pushPlan, record: object = { planId: id }) =>
    events.emit({ kind: "showGoods", type, id, goods: record as Record<string, unknown> });
  return { goods, show, ids: () => goods.cards.map(({ id }) => id) };
}

test("until the host shows something, the first goods of the cart float beside the chat", async () => {
  const plan = (id: number) => ({ id, goodsType: 1, plan: { planId: id } });
  const { goods, ids } = await openGoods({ 新: [{ id: 9, goodsType: 5 }, plan(1)], 旧: [plan(2), plan(3)] });
  expect([goods.hasGoods, ids()]).toEqual([true, [1, 2]]);
  expect((await openGoods({ 新: [] })).goods.hasGoods).toBe(false);
});

test("what the host shows comes first, once, and opens what was closed", async () => {
  const { goods, show, ids } = await openGoods({});
  show(1);
  show(2, pushPack, { id: 7, defaultPrice: 2 });
  goods.closeCarousel();
  show(1);
  show(3, pushPlan, { planId: "unreadable" });
  expect([goods.isCarouselOpen, ids()]).toEqual([true, [1, 2]]);
  for (let id = 10; id < 30; id++) show(id);
  expect([ids().length, ids()[0], ids().at(-1)]).toEqual([20, 29, 10]);
});

test.each([
  ["got lost on their way are asked for again", unreachable, true, 3],
  ["the backend refuses aren't", refuse("系统繁忙"), false, 1],
])("goods that %s", async (_, failure, hasGoods, asked) => {
  vi.useFakeTimers();
  const replies = [failure, failure, accept({ 新: [{ id: 1, goodsType: 1, plan: { planId: 1 } }] })];
  const calls = fakeBackend({ "/plan/app-live/shopListByLabel": () => replies.shift()! });
  const goods = openController(new RoomGoods(fakeLive().live));
  await vi.advanceTimersByTimeAsync(60_000);
  expect([goods.hasGoods, calls.length]).toEqual([hasGoods, asked]);
});
