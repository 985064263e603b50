/*
 * Checks where a tap on an order leads, how long old model orders last, and how the list behaves
 * when the kind changes. The first tests need only models built from partial data; the later ones
 * run a real `MyOrdersController` against a fake backend, which records the calls.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { EnvConfig } from "../../core/environment/env_config.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { openOrderTarget } from "./open_order.ts";
import { MyOrdersController } from "./order_controllers.ts";
import { MyOrderEntity, orderKinds, orderTypeOf, subscriptionPeriod } from "./order_models.ts";

// Web targets are built from `EnvConfig.newWebBase`, so the configuration has to be loaded first.
beforeEach(() => EnvConfig.load());

// A row without a path expects no navigation at all: a room that isn't live, the unknown code 9,
// and a plan list, whose purchase here isn't even a map. Type 5 is the older code for models. The
// last two rows have a `typePath`, once as a jump and once as a path on the site.
test.each<[order: Partial<MyOrderEntity>, path: string | undefined, args?: object]>([
  [{ type: 1, plan: { planId: 5, expertId: "7" } }, "/expert/viewpoint", { planId: 5, expertId: "7" }],
  [{ type: 2, pack: { packId: 9, type: 0 } }, "/expert/packagepoint", { packId: 9 }],
  [
    { type: 5, ai: { type: 3 } },
    "/customModel",
    { url: expect.stringMatching(/vzModel\/index.html\?type=3$/) },
  ],
  [{ type: 6 }, "/my/vip"],
  [
    { type: 8, id: "7", room: { id: 4, status: 1 } },
    "/expertLive/expertLivePage",
    { expertId: "7", liveId: 4 },
  ],
  [{ type: 8, room: { id: 4, status: 2 } }, undefined],
  [{ type: 9 }, undefined],
  [{ type: 4, planList: "x" }, undefined],
  [{ typePath: '{"path":"/my/coupons"}' }, "/my/coupons"],
  [
    { typePath: "/cycle/1", name: "计划" },
    "/customModel",
    { url: expect.stringMatching(/^http.*\/cycle\/1$/), title: "计划" },
  ],
])("a tap on the order %j leads to %s", async (order, path, args = {}) => {
  // The page functions end in `AppRouter.push`, so replacing it catches every target without
  // opening a page.
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  await openOrderTarget(MyOrderEntity.create(order));
  // A call without arguments is given an empty object, to compare like the others.
  const opened = push.mock.calls.map(([path, args = {}]) => [path, args]);
  expect(opened).toEqual(path ? [[path, expect.objectContaining(args)]] : []);
});

test("old models count as models, and tell how long they last", () => {
  // There is no `model` here, so the period has to come from `ai`.
  const old = MyOrderEntity.create({ type: 5, ai: { times: "30天" } });
  expect([orderKinds[orderTypeOf(old.type)].label, subscriptionPeriod(old)]).toEqual(["模型", "30天"]);
  // A plan has no period even though its purchase carries `times`.
  expect(subscriptionPeriod(MyOrderEntity.create({ type: 1, plan: { times: "30天" } }))).toBe("");
  // A number isn't accepted as a period; only text is.
  expect(subscriptionPeriod(MyOrderEntity.create({ type: 2, pack: { times: 30 } }))).toBe("");
});

test("two quick taps show the orders of the second kind only", async () => {
  // Each request waits until its function here is called, so the test decides the order of the
  // replies.
  const replies: (() => void)[] = [];
  const calls = fakeBackend({
    "/user/usr-do/orderList": (call) => {
      const type = (call as { data: { type?: number } }).data.type ?? 0;
      const reply = accept([MyOrderEntity.create({ type, orderId: String(type) })]);
      return new Promise((resolve) => replies.push(() => resolve(reply)));
    },
  });
  const controller = openController(new MyOrdersController("all"));
  controller.showType("plan");
  controller.showType("vip");
  // One request from opening the controller and one from each `showType`.
  await vi.waitFor(() => expect(replies.length).toBe(3));
  // Reversed, the reply for "vip" comes first and those for "plan" and "all" come late, when they
  // must no longer change the list.
  for (const reply of replies.reverse()) reply();
  await vi.waitFor(() => expect(controller.orders.state).toBe("success"));
  // Gives the late replies a turn of the event loop to do their harm before the rows are checked.
  await new Promise((resolve) => setTimeout(resolve));
  // 6 is the code of "vip", which the fake backend used as the order's id.
  expect(controller.orders.rows.map(({ orderId }) => orderId)).toEqual(["6"]);
  expect(calls[0]![1]).toMatchObject({ page: 1, pageSize: 50 });
});

test("a filter that is closed without a choice stays as it was", async () => {
  const calls = fakeBackend({ "/user/usr-do/orderList": () => accept([]) });
  startWithEmptyPages();
  const controller = openController(new MyOrdersController("vip"));
  const picking = controller.pickOrderKind();
  // Going back closes the picker, which then answers undefined.
  AppRouter.stack.back();
  await picking;
  // The single call is the first load; a closed picker must not start the list over.
  expect([controller.type, calls.length]).toEqual(["vip", 1]);
});
