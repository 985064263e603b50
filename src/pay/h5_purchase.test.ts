import { beforeEach, expect, test, vi } from "vitest";
import { Session } from "../core/session.ts";
import { accept, fakeBackend } from "../core/testing/fake_backend.ts";
import { buyOutsideOrder, payForPage } from "./h5_purchase.ts";
import * as channels from "./pay_channels.ts";
import * as sheet from "./show_pay_sheet.tsx";

const requested = () => vi.mocked(sheet.showPaySheet).mock.lastCall;

beforeEach(() => {
  Session.token = "t";
  vi.spyOn(sheet, "showPaySheet").mockResolvedValue("cancel");
  vi.spyOn(channels, "runPayChannel").mockResolvedValue("success");
});

test("an order of a web page is paid with the coupons that it may take", async () => {
  let order: object = { id: "7", price: 9.9 };
  fakeBackend({
    "/user/app-outside/query": () => accept(order),
    "/user/usr-coupon-do/canUseCouponList": () => accept([{ id: 3 }]),
  });
  expect(await buyOutsideOrder("7", { kefuId: 12 })).toBe("cancel");
  const params = { id: "7", orderId: "7", price: 9.9 };
  expect(requested()).toMatchObject([[{ id: 3 }], { type: "outsideModel", price: 9.9, kefuId: 12, params }]);
  order = { id: "7", price: "9.9" };
  for (const [sendsNumber, sent] of [
    [false, "9.9"],
    [true, 9.9],
  ] as const) {
    await buyOutsideOrder("7", { kefuId: "12", sendsNumber });
    expect(requested()).toMatchObject([[], { price: 9.9, kefuId: undefined, params: { price: sent } }]);
  }

  fakeBackend({ "/user/app-outside/query": () => accept() });
  vi.mocked(sheet.showPaySheet).mockClear();
  expect([await buyOutsideOrder("7"), await buyOutsideOrder(undefined)]).toEqual([null, null]);
  expect(sheet.showPaySheet).not.toHaveBeenCalled();
});

const anywhere = { mayRunChannels: true };
const plan = { id: 1, source: "plan", price: 5 };

test.each([
  [
    { params: plan, d: { price: 9.9 } },
    { type: "plan", price: 9.9 },
  ],
  [{ params: plan }, { type: "plan", price: 5 }],
  [
    { params: plan, payType: "23", d: { price: 1 } },
    { type: "plan", price: 1 },
  ],
  [{ params: { ...plan, source: "none", payUrl: "/ai/order" } }, { type: "none", payUrl: "/ai/order" }],
])("a page has %j paid on the sheet", async (message, request) => {
  expect(await payForPage(message, anywhere)).toBe("cancel");
  expect(requested()).toMatchObject([[], request]);
  expect(channels.runPayChannel).not.toHaveBeenCalled();
});

test.each([
  [{}],
  [{ params: {} }],
  [{ params: plan, couponsList: "a" }],
  [{ params: plan, couponsList: [1] }],
  [{ params: { ...plan, payUrl: "@evil.com/order" } }],
  [{ params: { ...plan, payUrl: "//evil.com/order" } }],
  [{ params: { ...plan, payUrl: "/\\evil.com/order" } }],
])("nothing is bought for %j", async (message) => {
  expect(await payForPage(message, anywhere)).toBeNull();
  expect(sheet.showPaySheet).not.toHaveBeenCalled();
});

test("a page that has ordered by itself hands over the channel's ticket", async () => {
  const message = { payType: "1", d: { data: "an order" }, params: plan };
  expect(await payForPage(message, anywhere)).toBe("success");
  expect(channels.runPayChannel).toHaveBeenCalledWith({ data: "an order", type: 1 }, expect.anything());
  vi.mocked(channels.runPayChannel).mockResolvedValue("unknown");
  expect(await payForPage(message, anywhere)).toBeNull();
  expect(sheet.showPaySheet).not.toHaveBeenCalled();
  await payForPage(message, { mayRunChannels: false });
  expect(sheet.showPaySheet).toHaveBeenCalledOnce();
});
