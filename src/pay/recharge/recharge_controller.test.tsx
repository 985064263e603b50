import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import * as sheets from "../show_pay_sheet.tsx";
import { isRechargeAmount, RechargeController } from "./recharge_controller.ts";
import { RechargeProduct } from "./recharge_products.ts";

vi.mock("../show_pay_sheet.tsx");

beforeEach(() => {
  fakeBackend({});
  vi.mocked(sheets.showPaySheet).mockReset().mockResolvedValue("cancel");
  AppRouter.stack.reset({ name: "/my/recharge", kind: "page", render: () => null });
});

const paid = () => vi.mocked(sheets.showPaySheet).mock.calls.map(([, request]) => request);

test("amounts are whole numbers from 1 to 9999", () => {
  const texts = ["", "1", "9999", "0", "10000", "1.5", "-1", "12a"];
  expect(texts.filter(isRechargeAmount)).toEqual(["", "1", "9999"]);
});

test("an amount may be pasted with what stands around it", () => {
  const controller = openController(new RechargeController());
  for (const text of [" 100", "100元", "1.5元", "充20送5"]) {
    controller.enterAmount(text);
    expect(controller.customAmount).toBe("100");
  }
});

test("a package and an amount of one's own are ordered apart", async () => {
  const controller = openController(new RechargeController());
  await controller.buyProduct(RechargeProduct.create({ id: "3", payAmt: 68 }));
  controller.enterAmount("120");
  await controller.buyCustomAmount();
  expect(paid()).toEqual([
    { type: "recharge", price: 68, params: { payAmt: 68, itemId: "3", toBuy: 0 } },
    { type: "recharge", price: 120, params: { payAmt: 120, toBuy: 0 } },
  ]);
  expect(controller.selectedProduct).toBeNull();
});

test("nothing is ordered without the agreement", async () => {
  const controller = openController(new RechargeController());
  controller.toggleAgreement();
  const buying = controller.buyCustomAmount();
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.pop("confirm");
  await buying;
  expect([controller.agreementAccepted, Toasts.current?.text]).toEqual([true, "请输入要充值的金额"]);
  expect(paid()).toEqual([]);
});

test("who asks again for the packages after his login has expired is led to the login", async () => {
  const login = vi.fn(async () => false);
  Session.askForLogin.fill(login);
  Session.token = "old";
  Session.noteRefused("old");
  await openController(new RechargeController()).retryProducts();
  expect(login).toHaveBeenCalled();
});
