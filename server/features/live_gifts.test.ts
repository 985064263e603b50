/*
 * Sends one gift and follows its traces through balance, orders, pushes and ranking, then lets a
 * user without enough diamonds try the same.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { booksOf, diamondsOf } from "../books.ts";
import { createBackend } from "../demo.ts";

test("a gift is paid from the diamonds, told to the room and counted in its ranking", async () => {
  const backend = createBackend();
  onTestFinished(() => backend.close());
  const push = vi.spyOn(backend, "push");
  // Each call signs its user in anew, so the last check can switch to another user just by passing
  // him.
  const call = (path: string, data: object, user = backend.users.find("1000001")!) =>
    backend.answer(path, data, { host: "demo", authorization: backend.users.signIn(user) });
  const { d: rooms } = await call("/plan/app-live/roomList", {});
  const sceneId = (rooms as { liveId: number }[])[0]!.liveId;
  const zhou = backend.users.find("1000001")!;
  // Read before the order, so that the price shows as a difference. The same 5 must turn up again
  // as `gold` in the ranking.
  const before = diamondsOf(zhou);
  const order = { sceneId, giftId: 3, giftNum: 1, sceneType: 1 };

  expect(await call("/user/app-gift/order", order)).toMatchObject({ c: 200 });
  expect(diamondsOf(zhou)).toBe(before - 5);
  expect(booksOf(zhou).orders[0]).toMatchObject({ type: 7, item: { name: "小黄牌" } });
  // The first push has to be addressed to the room, not to a single user.
  expect(push.mock.calls[0]?.[0]).toEqual({ roomId: sceneId });
  const rank = await call("/user/app-gift/userRank", { sceneId });
  expect(rank.d).toContainEqual(expect.objectContaining({ userName: zhou.name, gold: 5 }));
  // A newly created user cannot pay for the gift, and the refusal carries its own code.
  expect(await call("/user/app-gift/order", order, backend.users.create({}))).toMatchObject({ c: 1002 });
});
