/*
 * Checks where a coupon leads, and that CouponListController keeps the count in the user service
 * in step with its list. The second test swaps the backend's reply halfway to make the later
 * requests fail.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { CouponModel } from "../../account/coupons/coupon_models.ts";
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { CouponListController } from "./coupon_list_controller.ts";
import { goAndUse } from "./use_coupon.ts";

beforeEach(() => {
  Session.token = "t";
});

// A single id opens its own page, 7 the expert and 12 the viewpoint. Two ids, an empty value or a
// type without a page lead home.
test.each([
  [1, "7", "/expert/detail"],
  [5, "12", "/expert/viewpoint"],
  [5, "12,15", "/home"],
  [6, "x", "/home"],
  [3, "7", "/home"],
  [1, "", "/home"],
])("a coupon for %d:%s leads to %s", async (conditionType, conditionValue, path) => {
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  await goAndUse(CouponModel.create({ conditionType, conditionValue }));
  // The whole list of calls is compared, so opening the target and then home as well would fail.
  expect(push.mock.calls.map(([opened]) => opened)).toEqual([path]);
});

test("the number of coupons follows the list, and a failure doesn't change it", async () => {
  const users = Container.put(UserService, new UserService());
  const path = "/user/usr-coupon-do/myCouponList";
  const replies = { [path]: () => accept([CouponModel.create({ id: 1 }), CouponModel.create({ id: 2 })]) };
  fakeBackend(replies);
  const list = openController(new CouponListController(1));
  // Opening the controller starts the load without waiting for it, hence the polling.
  await vi.waitFor(() => expect(users.couponCountStatus1).toBe(2));
  replies[path] = () => unreachable;
  await list.coupons.load();
  // Both the list and the separate request for the counts fail now, and neither may turn the 2
  // into 0 or null.
  await users.refreshCouponCounts();
  expect([list.coupons.data?.length, users.couponCountStatus1]).toEqual([2, 2]);
});
