/*
 * Follows the coupons page from a failed load to a good one and then to a failed refresh of the
 * counts, reading the number from the selected tab. A table before it checks where coupons of
 * different kinds lead.
 */
import { fireEvent, screen } from "@testing-library/react";
import { beforeEach, expect, test, vi } from "vitest";
import { CouponModel } from "../../account/coupons/coupon_models.ts";
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { Container } from "../../kit/container.ts";
import { CouponsPage } from "./coupons_page.tsx";
import { goAndUse } from "./use_coupon.ts";

beforeEach(() => {
  Session.token = "t";
});

test.each([
  [1, "7", "/expert/detail"],
  [5, "12", "/expert/viewpoint"],
  [5, "12,15", "/home"],
  [6, "x", "/home"],
  [3, "7", "/home"],
  [1, "", "/home"],
])("a coupon for %d:%s leads to %s", async (conditionType, conditionValue, path) => {
  // Push is replaced by a stub that resolves at once, so no page opens and the paths can be read
  // from its calls.
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  await goAndUse(CouponModel.create({ conditionType, conditionValue }));
  expect(push.mock.calls.map(([opened]) => opened)).toEqual([path]);
});

test("the number of coupons is known with the list, and a failure doesn't change it", async () => {
  const path = "/user/usr-coupon-do/myCouponList";
  // The wide return type lets the same entry fail first and deliver coupons later.
  const replies = { [path]: (): ApiResponse<unknown> => unreachable };
  fakeBackend(replies);
  renderPage(<CouponsPage />);
  await screen.findByText("加载失败");
  // After a failure the count is unknown, which must look different from having no coupons.
  expect(screen.getByRole("tab", { selected: true }).textContent).toBe("待使用(--)");
  replies[path] = () =>
    accept([CouponModel.create({ id: 1, name: "五钻券" }), CouponModel.create({ id: 2 })]);
  // The failure text is itself the way to try again.
  fireEvent.click(screen.getByText("加载失败"));
  await screen.findByText("五钻券");
  replies[path] = () => unreachable;
  // Asks the same service that the page shows, so a lost count would be seen in the tab.
  await Container.find(UserService).refreshCouponCounts();
  expect(screen.getByRole("tab", { selected: true }).textContent).toBe("待使用(2)");
});
