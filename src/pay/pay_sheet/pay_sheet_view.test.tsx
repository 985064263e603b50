/*
 * Tests the pay sheet through the dialog's text, with a fake backend in place of the server. The
 * table of cases opens the sheet with various requests, coupons, balances and channels, and checks
 * what is said and what is left out. Two longer tests follow the order of events: taps while the
 * sheet rises and the balance is pending, and a payment confirmed after the buyer has gone back.
 * The router stack, toasts and container are shared, so the hooks around each test set up and
 * clear away what it needs.
 */
import { act, fireEvent, screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { CouponModel } from "../../account/coupons/coupon_models.ts";
import { UserInfoModel } from "../../account/user_models.ts";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { NoticeRuleModel } from "../../core/config/notice_rules.ts";
import { ResourceConfigItems } from "../../core/config/resource_api.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { Container } from "../../kit/container.ts";
import { Toasts } from "../../kit/toast.ts";
import { OpenPayments } from "../open_payments.ts";
import type { PayOrderRequest } from "../pay_types.ts";
import { showPaySheet } from "../show_pay_sheet.tsx";

const { stack } = AppRouter;

beforeEach(() => {
  Session.token = "t";
  // The sale code and staff rows stay hidden without a notice, so both rules must be there before
  // a sheet is rendered.
  Container.find(AppConfigStore).noticeRules = [
    NoticeRuleModel.create({ id: "saleCode", notice: "立减" }),
    NoticeRuleModel.create({ id: "kefu", notice: "专享" }),
  ];
  renderPage();
});

// Closes whatever dialogs a test left open, down to the page below, so that getByRole finds a
// single dialog in the next one.
afterEach(() => act(async () => stack.popUntil(({ kind }) => kind === "page")));

interface Case {
  request: Partial<PayOrderRequest>;
  coupons?: Partial<CouponModel>[];
  balance?: number;
  channel?: object;
  /**
   * Pieces of the dialog's whole text, in which neighbouring elements run together: "支付2530" is
   * the title, the 25 due and the struck 30.
   */
  shows: string[];
  hides?: string[];
}

/**
 * Leaves out autoSelect, so a case that wants the coupon taken at once adds it. Without it the
 * sheet shows how many can be used.
 */
const five = { id: 1, gold: 5, canUse: 1, name: "五钻券" };

/**
 * The limit is measured against what is left to pay, not the price. A balance of 20 leaves 10 of
 * 30, under the limit of 20, and a staff discount of 3 leaves 27, which just fits a limit of 27.
 * Neither is split, while 12000 with a limit of 5000 takes three payments.
 */
const cases: Case[] = [
  {
    request: {},
    balance: 40,
    shows: ["支付30优惠券", "余额40口令码"],
    hides: ["需充值", "共减", "微信支付"],
  },
  { request: {}, balance: 10, shows: ["余额10(需充值20)", "微信支付", "确认支付"] },
  { request: {}, coupons: [{ ...five, autoSelect: 1 }], shows: ["支付2530", "五钻券-5"] },
  { request: { oldPrice: 50 }, coupons: [{ ...five, autoSelect: 1 }], shows: ["2550共减-25原价立减-20"] },
  { request: {}, coupons: [five, { ...five, id: 2 }, { id: 3 }], shows: ["2张优惠券可用"] },
  { request: { type: "model" }, shows: ["开通VIP 得更多优惠"], hides: ["口令码"] },
  { request: { kefuId: 3 }, shows: ["支付2730", "优惠客服立减"], hides: ["口令码"] },
  { request: { type: "recharge", price: 12 }, shows: ["支付¥12", "微信支付"], hides: ["余额", "优惠券"] },
  {
    request: { price: 12_000 },
    channel: { limit: "5000" },
    shows: ["大额订单 需分3笔进行支付", "此次支付金额5000"],
  },
  { request: {}, balance: 20, channel: { limit: "20" }, shows: ["微信支付"], hides: ["需分"] },
  { request: { kefuId: 3 }, channel: { limit: "27" }, shows: ["客服立减", "微信支付"], hides: ["需分"] },
  {
    request: {},
    channel: { limit: "5000", tip: "大额订单限5000元" },
    shows: ["大额订单限5000元", "确认支付"],
  },
  { request: {}, channel: { tip: "推荐" }, shows: ["微信支付"], hides: ["推荐"] },
];

test.each(cases)("for $request with $balance the sheet shows $shows", async (given) => {
  const { request, coupons = [], balance = 0, channel = {}, shows, hides = [] } = given;
  // The channel's settings travel as a JSON string inside the item, so they are serialised here.
  const channels = [{ button: "wechat", title: "微信支付", content: JSON.stringify(channel) }];
  fakeBackend({
    "/user/usr-do/userInfo": () => accept(UserInfoModel.create({ paoGold: balance })),
    "/resource/app-do/list": () => accept(ResourceConfigItems.fromJson(channels)),
    "/user/app-pay/freeAmt": () => accept({ freeAmt: "3", message: "客服立减" }),
  });
  // The promise settles when the sheet is left, so it isn't awaited: the test would hang here.
  act(() => {
    void showPaySheet(
      coupons.map((coupon) => CouponModel.create(coupon)),
      { type: "plan", price: 30, params: {}, ...request },
    );
  });
  const text = () => screen.getByRole("dialog").textContent;
  // The answers arrive after the first render, so the expected texts are waited for. The hidden
  // ones are checked afterwards, because before the data is in their absence would prove nothing.
  await vi.waitFor(() => {
    for (const shown of shows) expect(text()).toContain(shown);
  });
  for (const hidden of hides) expect(text()).not.toContain(hidden);
});

test("a tap on the rising sheet counts for nothing, one before the balance has come says so, the cross leaves", async () => {
  // A request that doesn't settle keeps the balance unknown for the whole test.
  fakeBackend({ "/user/usr-do/userInfo": () => new Promise(() => {}) });
  let result: Promise<unknown> | undefined;
  await act(async () => {
    result = showPaySheet([], { type: "plan", price: 30, params: {} });
  });
  const button = screen.getByRole("button", { name: "确认支付" });
  // The button is still disabled for the 600 ms of the rise, so this click doesn't reach the
  // controller and no toast appears.
  fireEvent.click(button);
  expect(Toasts.current).toBeNull();
  // Waits for the real timer to enable the button. The balance is still pending, so the next tap
  // gets the message about loading.
  await vi.waitFor(() => expect(button).toHaveProperty("disabled", false));
  fireEvent.click(button);
  expect(Toasts.current?.text).toBe("余额加载中...");
  fireEvent.click(screen.getByRole("button", { name: "关闭" }));
  expect(await result).toBe("cancel");
});

test("who goes back while it is looked for his payment hears elsewhere at once that he has paid", async () => {
  // A placeholder until the backend is asked; the handler then swaps in the real resolve. Calling
  // it before that request would lose the answer.
  let answer = (_: ApiResponse<unknown>) => {};
  fakeBackend({
    "/user/usr-do/gold/list": () =>
      new Promise((resolve) => {
        answer = resolve;
      }),
  });
  let result: Promise<unknown> | undefined;
  const terms = { type: "recharge", id: "", price: 30, since: "", amount: 3_000, diamonds: 3_000 };
  // The open payment must be there before the sheet is shown, as the sheet is to find it pending.
  // Its amount of 3000 is the price of 30 in cents.
  Container.find(OpenPayments).begin(terms);
  await act(async () => {
    result = showPaySheet([], { type: "recharge", price: 30, params: {} });
  });
  // Goes back while the list request is still unanswered, so the sheet ends as "cancel" although
  // the money is on its way.
  await act(async () => stack.back());
  expect(await result).toBe("cancel");
  // The answer comes with the sheet already gone. Its change of 30 fits the 3000 begun above, and
  // the toast shows that the search outlives the sheet.
  answer(accept({ rows: [{ id: "1", goldSign: 2, goldChange: 30 }] }));
  await vi.waitFor(() => expect(Toasts.current?.text).toBe("您之前的支付已到账"));
});
