import { beforeEach, expect, test, vi } from "vitest";
import { CouponModel } from "../account/coupons/coupon_models.ts";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { ResourceConfigItems } from "../core/config/resource_api.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { accept, fakeBackend, refuse, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { Toasts } from "../kit/toast.ts";
import { AppState } from "../platform/app_state.ts";
import { Connectivity } from "../platform/connectivity.ts";
import { type VendorOutcome, VendorScreens } from "../platform/vendor_screens.ts";
import { OpenPayments } from "./open_payments.ts";
import { PayController } from "./pay_controller.ts";
import type { PayOrderRequest } from "./pay_types.ts";

// A channel's money is waited for without the wait.
vi.mock("../kit/pause.ts", () => ({ pause: () => new Promise(setImmediate) }));

const unified = "/user/app-pay/pay1";
const planOrder = "/plan/app-plan-do/order";
const ticket = accept({ type: 2, data: JSON.stringify({ prepayid: "p1" }) });

const userWith = (paoGold: number) => UserInfoModel.create({ id: "7", paoGold });

const finish = vi.fn();
let balance = 0;
/** Of the diamonds, the newest first. */
let records: object[];
let channels: object[];
let replies: Record<string, (data: unknown) => ApiResponse<unknown> | Promise<ApiResponse<unknown>>>;
let calls: ReturnType<typeof fakeBackend>;
/** How the vendor's screen ends, and what happens to the money there. */
let vendor: () => VendorOutcome | Promise<VendorOutcome>;

function book(change: number): void {
  balance += change;
  const goldSign = change < 0 ? -1 : 2;
  records.unshift({ id: String(records.length + 1), goldSign, goldChange: String(Math.abs(change)) });
}

/** The user pays, and the backend hears of it at once. */
function payThere(): VendorOutcome {
  const { payAmt, buyType, buyGold, freeAmt = 0 } = orders().at(-1)![1] as Record<string, number>;
  book(payAmt!);
  if (buyType) book(freeAmt - buyGold!);
  return "accepted";
}

beforeEach(async () => {
  await StorageService.remove("openPayments");
  finish.mockReset();
  balance = 100;
  records = [];
  channels = [{ button: "wechat" }];
  replies = {
    "/user/usr-do/userInfo": () => accept(userWith(balance)),
    "/user/usr-do/gold/list": () => accept({ rows: records }),
    "/resource/app-do/list": () => accept(ResourceConfigItems.fromJson(channels)),
    [planOrder]: () => accept(),
    [unified]: () => ticket,
  };
  calls = fakeBackend(replies);
  vendor = payThere;
  VendorScreens.standIn.fill(async () => vendor());
  Session.token = "t";
  Container.put(UserService, new UserService());
  AppRouter.stack.reset({ name: "/shop", kind: "page", render: () => null });
});

async function openSheet(request: Partial<PayOrderRequest> = {}, coupons: Partial<CouponModel>[] = []) {
  const sheet = openController(
    new PayController(
      { type: "plan", price: 30, params: { id: "p" }, ...request },
      coupons.map((coupon) => CouponModel.create(coupon)),
      finish,
    ),
  );
  await vi.waitFor(() => expect(sheet.isBalanceLoaded && sheet.canPay).toBe(true));
  return sheet;
}

/** Taps the button, and waits until all that follows has happened. */
async function pay(sheet: PayController) {
  await sheet.confirmPay();
  await vi.waitFor(() => expect(sheet.isBusy).toBe(false));
  await new Promise((resolve) => setTimeout(resolve));
}

const orders = () => calls.filter(([path]) => path === planOrder || path === unified);
const sent = () => orders().map(([, data]) => data as Record<string, unknown>);

test("enough diamonds pay at once", async () => {
  await pay(await openSheet({ params: { id: "p", itemId: "i" } }));
  expect(orders()).toEqual([
    [planOrder, expect.objectContaining({ id: "p", freeAmt: 0, toBuy: 1, backUrl: "android?pay=success" })],
  ]);
  expect(sent()[0]).not.toHaveProperty("itemId");
  expect(sent()[0]).not.toHaveProperty("payAmt");
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("a limit splits a purchase, and the last payment buys", async () => {
  balance = 10;
  channels = [{ button: "wechat", content: '{"limit":"15"}' }];
  const sheet = await openSheet();
  expect(sheet.confirmButtonText).toBe("此次支付金额15");
  await pay(sheet);
  expect([sheet.bill.available, finish.mock.calls.length]).toEqual([2_500, 0]);
  expect(sheet.confirmButtonText).toBe("此次支付金额5");
  await pay(sheet);
  expect(sent()).toMatchObject([{ payAmt: 15 }, { payAmt: 5, buyGold: 30, buyId: "p", buyType: 1 }]);
  expect(sent()[0]).not.toHaveProperty("buyGold");
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("a recharge is done when nothing is due any more, whatever the balance", async () => {
  balance = 0;
  channels = [{ button: "alipay", content: '{"limit":40}' }, { button: "wechat" }];
  const sheet = await openSheet({ type: "recharge", price: 100, params: { itemId: "i", toBuy: 0 } });
  await pay(sheet);
  expect(finish).not.toHaveBeenCalled();
  await pay(sheet);
  await pay(sheet);
  expect(sent().map(({ payAmt }) => payAmt)).toEqual([40, 40, 20]);
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("the money of an earlier part is not taken for that of a part without an answer", async () => {
  balance = 0;
  channels = [{ button: "wechat", content: '{"limit":20}' }];
  const sheet = await openSheet({ type: "recharge", params: {} });
  await pay(sheet);
  AppRouter.stack.pop();
  vendor = () => "unanswered";
  await pay(sheet);
  const before = calls.length;
  AppState.changes.emit("resumed");
  await vi.waitFor(() => expect(calls.length).toBeGreaterThan(before));
  await new Promise((resolve) => setTimeout(resolve));
  expect(finish).not.toHaveBeenCalled();
  book(10);
  AppState.changes.emit("resumed");
  await vi.waitFor(() => expect(finish).toHaveBeenCalledExactlyOnceWith("success"));
});

test.each([
  ["the order", 100, planOrder],
  ["a look at a balance that isn't enough", 0, "/user/usr-do/userInfo"],
])("a login that %s finds expired leads to the login page, and the next tap pays", async (_, has, path) => {
  balance = has;
  Session.token = "old";
  const sheet = await openSheet();
  const reply = replies[path]!;
  replies[path] = () => {
    Session.noteRefused("old");
    return ApiResponse.failed(401, "登录已失效", "登录已失效");
  };
  Session.askForLogin.fill(async () => {
    Session.token = "new";
    balance = 50;
    replies[path] = reply;
    return true;
  });
  await pay(sheet);
  expect([sheet.bill.available, finish.mock.calls.length, Toasts.current?.text]).toEqual([
    5_000,
    0,
    undefined,
  ]);
  await pay(sheet);
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("an attempt sends nothing of the one before it", async () => {
  balance = 0;
  vendor = () => "cancelled";
  channels = [{ button: "alipay", content: '{"limit":10}' }, { button: "wechat" }];
  replies["/user/app-pay/freeAmtBySaleCode"] = () => accept(0);
  const coupon = { id: 3, gold: 5, autoSelect: 1, canUse: 1 };
  const sheet = await openSheet({ params: { id: "p", itemId: "i" } }, [{ id: 2, autoSelect: 1 }, coupon]);
  sheet.enterSaleCode("A1");
  await pay(sheet);
  sheet.selectCoupon(sheet.coupons[1]!);
  sheet.enterSaleCode("");
  sheet.selectChannel(sheet.channels[1]!);
  await pay(sheet);
  const attempts = sent();
  expect(attempts[0]).toMatchObject({ couponId: 3, couponGold: 5, saleCode: "A1", bigType: "alipay" });
  expect(attempts[0]).not.toHaveProperty("itemId");
  expect(attempts[1]).toMatchObject({ itemId: "i", payAmt: 30, bigType: "wechat" });
  for (const name of ["couponId", "couponGold", "saleCode"]) expect(attempts[1]).not.toHaveProperty(name);
});

test.each([
  [5, 15],
  [2.5, 17.5],
  [null, 20],
])("a sale code that takes off %j leaves %d to pay", async (discount, payAmt) => {
  balance = 10;
  replies["/user/app-pay/freeAmtBySaleCode"] = () => accept(discount);
  const sheet = await openSheet();
  sheet.enterSaleCode(" A1 ");
  await pay(sheet);
  expect(orders()[0]![1]).toMatchObject({ saleCode: "A1", payAmt });
});

test("nobody pays the full price because a sale code can't be looked up", async () => {
  const sheet = await openSheet();
  sheet.enterSaleCode("A1");
  replies["/user/app-pay/freeAmtBySaleCode"] = () => unreachable;
  await pay(sheet);
  expect(Toasts.current?.text).toBe("网络错误，请检查网络连接");
  expect(orders()).toEqual([]);
  sheet.enterSaleCode("");
  await pay(sheet);
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("taps during an order, and until the new balance has come, do nothing", async () => {
  balance = 10;
  channels = [{ button: "wechat", content: '{"limit":15}' }];
  const sheet = await openSheet();
  let showBalance: (() => void) | undefined;
  vendor = () => {
    payThere();
    replies["/user/usr-do/userInfo"] = () =>
      new Promise((resolve) => {
        showBalance = () => resolve(accept(userWith(25)));
      });
    return "accepted";
  };
  const taps = () => Promise.all([sheet.confirmPay(), sheet.confirmPay()]);
  await taps();
  await vi.waitFor(() => expect(showBalance).toBeDefined());
  await taps();
  expect([orders().length, finish.mock.calls.length]).toEqual([1, 0]);
  showBalance!();
  await vi.waitFor(() => expect(sheet.isBusy).toBe(false));
});

test("who has paid a part hears so, and may leave, before the new balance has come", async () => {
  balance = 10;
  channels = [{ button: "wechat", content: '{"limit":15}' }];
  const sheet = await openSheet();
  vendor = () => {
    replies["/user/usr-do/userInfo"] = () => new Promise(() => {});
    return payThere();
  };
  void sheet.confirmPay();
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  expect([sheet.paidHere, sheet.totalHere]).toEqual([1_500, 2_000]);
  sheet.cancel();
  expect(finish).toHaveBeenCalledExactlyOnceWith("cancel");
});

test("a lost reply is no failure: the records tell whether the order was taken", async () => {
  const readLate = replies["/user/usr-do/gold/list"]!;
  replies[planOrder] = () => {
    // A slow backend takes it only after the app has given up the reply, and has looked once.
    replies["/user/usr-do/gold/list"] = () => {
      const reply = readLate(null);
      book(-30);
      return reply;
    };
    return unreachable;
  };
  await pay(await openSheet());
  expect([orders().length, finish.mock.calls]).toEqual([1, [["success"]]]);

  finish.mockReset();
  replies[planOrder] = () => {
    replies["/user/usr-do/gold/list"] = () => unreachable;
    return ApiResponse.failed(502, "服务器异常（502）");
  };
  const sheet = await openSheet();
  await pay(sheet);
  expect(Toasts.current?.text).toBe("支付结果待确认，请稍后再试");
  await pay(sheet);
  expect(orders().length).toBe(2); // one for each sheet
  replies["/user/usr-do/gold/list"] = readLate;
  replies[planOrder] = () => accept();
  void sheet.confirmPay();
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.pop("confirm"); // 重新支付
  await vi.waitFor(() => expect(sheet.isBusy).toBe(false));
  expect([orders().length, finish.mock.calls]).toEqual([3, [["success"]]]);
});

test("a sheet closes when its user signs out, as in another window", async () => {
  await openSheet();
  await Session.forgetUser();
  expect(finish).toHaveBeenCalledExactlyOnceWith("cancel");
});

test("a sheet that says what no longer holds closes without an order", async () => {
  await pay(await openSheet({ checkIsOutdated: async () => true }));
  expect([orders(), finish.mock.calls]).toEqual([[], [["cancel"]]]);
});

test("who had to prove his name goes on to pay, and hears of no failure", async () => {
  replies[planOrder] = () => ApiResponse.failed(1003, "请先实名认证");
  const sheet = await openSheet();
  const show = vi.spyOn(Toasts, "show");
  await pay(sheet);
  replies[planOrder] = () => accept();
  await pay(sheet);
  expect([show.mock.calls, orders().length, finish.mock.calls]).toEqual([[], 2, [["success"]]]);
});

test("a refusal says why, unless the purchase has been made before", async () => {
  replies[planOrder] = () => refuse("方案已下架");
  await pay(await openSheet());
  expect([Toasts.current?.text, finish.mock.calls.length]).toEqual(["支付失败: 方案已下架", 0]);
  replies[planOrder] = () => refuse("已购买");
  await pay(await openSheet());
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("the sheet closes when its goods are gone", async () => {
  replies[planOrder] = () => ApiResponse.failed(404, "商品已下架", "商品已下架");
  await pay(await openSheet());
  expect([Toasts.current?.text, finish.mock.calls]).toEqual(["支付失败: 商品已下架", [["cancel"]]]);
});

test("a coupon that was used elsewhere is taken off, and the next tap pays the new price", async () => {
  replies[planOrder] = (data) =>
    (data as { couponId?: number }).couponId ? refuse("优惠券不可用") : accept();
  const sheet = await openSheet({ renewCoupons: async () => [] }, [{ id: 3, gold: 5, autoSelect: 1 }]);
  await pay(sheet);
  expect([sheet.bill.coupon, finish.mock.calls.length]).toEqual([0, 0]);
  await pay(sheet);
  expect(sent().map(({ couponId }) => couponId)).toEqual([3, undefined]);
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("nobody is asked for money that he has", async () => {
  const readBalance = replies["/user/usr-do/userInfo"]!;
  replies["/user/usr-do/userInfo"] = () => unreachable;
  const sheet = await openSheet();
  expect(sheet.confirmButtonText).toBe("确认支付");
  replies["/user/usr-do/userInfo"] = readBalance;
  await pay(sheet);
  expect([Toasts.current?.text, sheet.bill.available, orders()]).toEqual([
    "余额已更新，请确认后支付",
    10_000,
    [],
  ]);
  await pay(sheet);
  expect(orders()).toEqual([[planOrder, expect.anything()]]);
});

test("diamonds that were spent elsewhere meanwhile are asked for, less the coupon", async () => {
  const sheet = await openSheet({}, [{ id: 3, gold: 5, autoSelect: 1 }]);
  balance = 10;
  replies[planOrder] = () => refuse("余额不足");
  await pay(sheet);
  await vi.waitFor(() => expect(sheet.canPay).toBe(true));
  await pay(sheet);
  expect(orders()[1]).toEqual([
    unified,
    expect.objectContaining({ payAmt: 15, buyGold: 30, buyCouponId: 3 }),
  ]);
});

test("the button names an amount only when money has to come in", async () => {
  balance = 10;
  channels = [{ button: "wechat", content: '{"limit":5}' }];
  const sheet = await openSheet({}, [{ id: 1, gold: 20, canUse: 1 }]);
  expect(sheet.confirmButtonText).toBe("此次支付金额5");
  sheet.selectCoupon(sheet.coupons[0]!);
  expect(sheet.confirmButtonText).toBe("确认支付");
});

test("a payment without an answer is looked for before another begins", async () => {
  balance = 0;
  vendor = () => "unanswered";
  const sheet = await openSheet({ type: "recharge", params: {} });
  await pay(sheet);
  void sheet.confirmPay();
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.pop("cancel"); // 稍后查看
  await vi.waitFor(() => expect(sheet.isBusy).toBe(false));
  expect([orders().length, finish.mock.calls.length]).toEqual([1, 0]);
  book(30);
  AppState.changes.emit("resumed"); // the user comes back to the app
  await vi.waitFor(() => expect(finish).toHaveBeenCalledExactlyOnceWith("success"));
  expect(orders().length).toBe(1);
});

test("what another phone spends meanwhile doesn't hide the money of a recharge", async () => {
  book(30); // an earlier recharge proves nothing
  vendor = () => {
    book(-50);
    return "accepted";
  };
  const sheet = await openSheet({ type: "recharge", params: {} });
  await pay(sheet);
  expect(finish, "it isn't there yet").not.toHaveBeenCalled();
  book(30);
  AppState.changes.emit("resumed");
  await vi.waitFor(() => expect(finish).toHaveBeenCalledExactlyOnceWith("success"));
});

test("money that comes in after the user has left a web page is seen without a tap, although a look fails", async () => {
  balance = 0;
  replies[unified] = () => accept({ type: 200, data: "weixin://pay" });
  vendor = () => {
    const looks = [accept({ rows: [] }), unreachable, unreachable];
    book(30);
    replies["/user/usr-do/gold/list"] = () => looks.shift() ?? accept({ rows: records });
    return "accepted"; // only tells that the page was there
  };
  await pay(await openSheet({ type: "recharge", params: {} }));
  await vi.waitFor(() => expect(finish).toHaveBeenCalledExactlyOnceWith("success"));
});

test("what was paid elsewhere is found where it was sold; who looks later is back there", async () => {
  balance = 0;
  vendor = () => payThere() && "unanswered";
  let isBought = true;
  const checkIsBought = async () => isBought;
  await pay(await openSheet({ checkIsBought }));
  AppState.changes.emit("resumed");
  await vi.waitFor(() => expect(finish).toHaveBeenCalledExactlyOnceWith("success"));

  finish.mockReset();
  vendor = () => "unanswered";
  isBought = false;
  const sheet = await openSheet({ checkIsBought });
  await pay(sheet);
  void sheet.confirmPay();
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.pop("cancel"); // 稍后查看
  await vi.waitFor(() => expect(finish).toHaveBeenCalledExactlyOnceWith("cancel"));
  expect(orders().length).toBe(2); // one for each sheet
});

const planTerms = { type: "plan", id: "p", price: 30, since: "", amount: 3_000, diamonds: 3_000 };

test("what another window has bought since the sheet was opened isn't paid again", async () => {
  balance = 0;
  const sheet = await openSheet();
  const elsewhere = new OpenPayments();
  await new Promise((resolve) => setTimeout(resolve, 2));
  elsewhere.settle(elsewhere.begin({ ...planTerms, buys: true, cost: 3_000 }), "paid");
  elsewhere.dispose();
  await pay(sheet);
  expect([orders(), finish.mock.calls]).toEqual([[], [["success"]]]);
});

test("a sheet that looks for an earlier payment can be closed", async () => {
  Container.find(OpenPayments).begin(planTerms);
  replies["/user/usr-do/gold/list"] = () => new Promise(() => {});
  const sheet = await openSheet();
  expect(sheet.isBusy).toBe(false);
  sheet.cancel();
  expect(finish).toHaveBeenCalledExactlyOnceWith("cancel");
});

test.each([
  ["through a channel", 0, unified, ticket],
  ["with his diamonds", 100, planOrder, unreachable],
])(
  "who has paid %s needn't stay while nobody can look what has become of it",
  async (_, has, path, reply) => {
    balance = has;
    const sheet = await openSheet();
    replies[path] = () => {
      replies["/user/usr-do/gold/list"] = () => new Promise(() => {});
      return reply;
    };
    void sheet.confirmPay();
    await vi.waitFor(() => expect(orders().length).toBe(1));
    await new Promise((resolve) => setTimeout(resolve, 10));
    expect(sheet.isBusy).toBe(true);
    sheet.cancel();
    expect(finish).toHaveBeenCalledExactlyOnceWith("cancel");
  },
);

test("an order of the diamonds can't be left before it is answered", async () => {
  const sheet = await openSheet();
  replies[planOrder] = () => {
    sheet.cancel();
    return accept();
  };
  await pay(sheet);
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("an order that is on its way keeps its own sheet open, and no other", async () => {
  const sheet = await openSheet();
  const payments = Container.find(OpenPayments);
  let answer = (_: ApiResponse<unknown>) => {};
  const send = () =>
    new Promise<ApiResponse<unknown>>((resolve) => {
      answer = resolve;
    });
  const gift = payments.order({ isClosed: false }, { type: "gift", id: "1", price: 5, since: "", send });
  const mayLeave = [sheet.mayLeave];
  replies[planOrder] = async () => {
    answer(accept());
    await gift;
    mayLeave.push(sheet.mayLeave);
    return accept();
  };
  await pay(sheet);
  expect(mayLeave).toEqual([true, false]);
});

test("what the staff takes off belongs to the chosen coupon", async () => {
  const answers: ((reply: ApiResponse<unknown>) => void)[] = [];
  replies["/user/app-pay/freeAmt"] = () => new Promise((resolve) => answers.push(resolve));
  const sheet = await openSheet({ kefuId: 9 }, [{ id: 1, gold: 5, canUse: 1 }]);
  await vi.waitFor(() => expect(answers.length).toBe(1));
  sheet.selectCoupon(sheet.coupons[0]!);
  const paying = pay(sheet);
  await new Promise(setImmediate);
  expect(orders()).toEqual([]); // waits for it
  answers[1]!(accept({ freeAmt: "2" }));
  answers[0]!(accept({ freeAmt: "9" }));
  await paying;
  expect(orders()[0]![1]).toMatchObject({ couponId: 1, freeAmt: 2 });
  expect(calls.filter(([path]) => path.endsWith("freeAmt")).map(([, data]) => data)).toEqual([
    { code: 9, type: 1, payAmt: 30 },
    { code: 9, type: 1, payAmt: 25 },
  ]);
});

test("what the staff takes off is asked for again when the answer got lost", async () => {
  const ask = vi.fn(() => unreachable);
  replies["/user/app-pay/freeAmt"] = ask;
  const sheet = await openSheet({ kefuId: 9 });
  await vi.waitFor(() => expect(ask).toHaveBeenCalled());
  replies["/user/app-pay/freeAmt"] = () => accept({ freeAmt: "2" });
  Connectivity.changes.emit(true);
  await vi.waitFor(() => expect(sheet.bill.discount).toBe(200));
});

test("ways to pay that could not be loaded are asked for again by a tap", async () => {
  balance = 0;
  const list = replies["/resource/app-do/list"]!;
  replies["/resource/app-do/list"] = () => unreachable;
  const sheet = openController(new PayController({ type: "plan", price: 30, params: {} }, [], finish));
  await vi.waitFor(() => expect(sheet.isBalanceLoaded && !sheet.isLoadingChannels).toBe(true));
  replies["/resource/app-do/list"] = list;
  await sheet.confirmPay();
  expect(Toasts.current?.text).toBe("加载支付方式中...");
  await vi.waitFor(() => expect(sheet.channels.length).toBe(1));
  expect(orders()).toEqual([]);
});
