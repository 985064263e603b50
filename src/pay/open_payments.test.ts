import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { book, diamondsOf } from "../../server/books.ts";
import { createBackend } from "../../server/demo.ts";
import type { Offer } from "../../server/shop.ts";
import type { User } from "../../server/users.ts";
import { UserService } from "../account/user_service.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import { accept, fakeBackend, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { pause } from "../kit/pause.ts";
import { Toasts } from "../kit/toast.ts";
import { AppState } from "../platform/app_state.ts";
import { type VendorOutcome, VendorScreens } from "../platform/vendor_screens.ts";
import type { ConfirmSheetConfig } from "../ui/dialogs/confirm_sheet.tsx";
import { ForSale } from "./for_sale.ts";
import { payForPage } from "./h5_purchase.ts";
import { OpenPayments } from "./open_payments.ts";
import type { PayController } from "./pay_controller.ts";
import { type PayOrderRequest, type PayResultType, saleKinds } from "./pay_types.ts";
import { RechargeController } from "./recharge/recharge_controller.ts";
import { RechargeProduct } from "./recharge/recharge_products.ts";

/*
 * What is sold, through every channel, however a payment ends, and what becomes of its sheet and of the app meanwhile. In
 * every case the user then tries again until he hears that he has paid. Nobody pays twice unless he was asked, whoever has
 * paid is told so once, and nobody is asked about what was never paid.
 */

const phone = vi.hoisted(() => ({
  sheet: null as PayController | null,
  questions: [] as string[],
  /** 稍后查看, unless the user insists. */
  answer: "cancel",
  openPage: async (_page: { url: string }): Promise<unknown> => undefined,
}));
vi.mock("./show_pay_sheet.tsx", async () => {
  const { PayController } = await import("./pay_controller.ts");
  const showPaySheet = (_: unknown, request: PayOrderRequest) =>
    new Promise<PayResultType>((resolve) => {
      const sheet = new PayController(request, [], (result) => {
        if (phone.sheet === sheet) phone.sheet = null;
        queueMicrotask(() => sheet.dispose());
        resolve(result);
      });
      phone.sheet = sheet;
      sheet.init().ready();
    });
  return { showPaySheet };
});
vi.mock("../ui/dialogs/confirm_sheet.tsx", () => ({
  showConfirmSheet: async ({ title = "" }: ConfirmSheetConfig) => {
    phone.questions.push(title);
    return phone.answer;
  },
}));
vi.mock("../platform/keyboard.ts", () => ({ hideKeyboard: () => {} }));
vi.mock("../pages/web_pages.ts", async (original) => ({
  ...(await original<object>()),
  openWebPage: (page: { url: string }) => phone.openPage(page),
}));

const backend = createBackend();
// biome-ignore lint/suspicious/noExplicitAny: each control answers something else
const demo = (name: string, order: object = {}): any => backend.controls.get(name)!.run(order);
const price = 18;
const seller = { id: "1001", name: "老陈看球", logo: "" };
const rest = (ms: number) => vi.advanceTimersByTimeAsync(ms);

let user: User;
/** What becomes of an order that the diamonds pay: it may be lost, or taken without an answer. */
let orderFate: "answered" | "answered late" | "taken" | "lost";
/** What tells the user that he has paid. */
let told: string[];
let tickets: Set<string>;
let isOnSale: boolean;
/** The page that sells something hears of a purchase so much later than the books. */
let deliveryMs: number;
/** Requests hang. */
let isOffline: boolean;
/** How long a look into the books takes. */
let lookMs: number;

beforeAll(() => {
  for (const kind of backend.offers.keys())
    backend.offers.set(kind, (id, { id: buyer }): Offer => {
      const ticket = `${buyer} ${id}`;
      const deliver = () => void setTimeout(() => tickets.add(ticket), deliveryMs);
      return { price, seller, item: { id }, isBought: kind !== "vip" && tickets.has(ticket), deliver };
    });
});

afterAll(() => backend.close());

beforeEach(() => {
  vi.useFakeTimers({
    toFake: ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "Date", "performance"],
  });
  fakeBackend(
    Object.fromEntries(
      [...backend.endpoints.keys()].map((path) => [
        path,
        async (data: unknown) => {
          const headers = { authorization: Session.token };
          if (isOffline) return pause(10_000).then(() => unreachable);
          if (lookMs > 0 && path === "/user/usr-do/gold/list") await pause(lookMs);
          const fate = path === saleKinds.vip.path ? orderFate : "answered";
          if (fate === "lost") return unreachable;
          const { c, m, t, d } = await backend.answer(path, data ?? {}, headers);
          if (fate !== "answered") await pause(5_000);
          if (fate === "taken") return unreachable;
          return c === 200 ? accept(JSON.parse(JSON.stringify(d))) : ApiResponse.failed(c, m, t);
        },
      ]),
    ),
  );
  const show = Toasts.show.bind(Toasts);
  vi.spyOn(Toasts, "show").mockImplementation((text, ...more) => {
    if (["充值成功", "您之前的支付已到账"].includes(text)) told.push(text);
    show(text, ...more);
  });
  tickets = new Set();
  isOnSale = true;
  deliveryMs = 0;
  isOffline = false;
  lookMs = 0;
  orderFate = "answered";
  phone.answer = "cancel";
  demo("POST /demo/books", {});
  startWithEmptyPages();
});

function signIn(who: User): void {
  Session.token = backend.users.signIn(who);
  Session.userId = who.id;
}

async function startApp(): Promise<void> {
  phone.sheet?.dispose();
  phone.sheet = null;
  Container.reset();
  Container.put(UserService, new UserService());
  Container.find(OpenPayments);
  await rest(0);
}

/** A new user opens the app, with so many diamonds. */
async function startWith(diamonds = 0): Promise<void> {
  user = backend.users.create({});
  if (diamonds > 0) book(user, diamonds, "充值", "");
  signIn(user);
  told = [];
  phone.questions = [];
  await startApp();
}

let pageOrders = 0;

/** What a web page sells; nobody can ask the page whether the user has it. Some make an order of their own at each tap. */
const buyOnPage = (source: string) => async () => {
  const id = source === "outsideModel" ? `order ${++pageOrders}` : "7";
  const params = { id, price, source };
  const result = await payForPage({ params, couponsList: [] }, { mayRunChannels: true });
  if (result === "success") told.push(result);
};

async function buyOfExpert(id = "7"): Promise<void> {
  const sale = new ForSale<{ isMine: boolean }>(
    {
      fetch: async () => ApiResponse.of(isOnSale ? { isMine: tickets.has(`${Session.userId} ${id}`) } : null),
      isBought: ({ isMine }) => isMine,
      tellHeHasIt: () => {},
      order: () => ({ type: "plan", price, params: { id } }),
    },
    () => {},
  );
  if ((await sale.buy((ticket) => sale.pay(ticket))) === "paid") told.push("paid");
  sale.dispose();
}

const buyAnotherPlan = () => buyOfExpert("8");

async function recharge(): Promise<void> {
  const page = new RechargeController().init();
  await page.buyProduct(RechargeProduct.create({ id: "2", payAmt: 30, gold: 30 }));
  page.dispose();
}

/** As one of the things costs. */
async function rechargeAsMuch(): Promise<void> {
  const page = new RechargeController().init();
  page.enterAmount(String(price));
  await page.buyCustomAmount();
  page.dispose();
}

type Purchase = () => Promise<void>;

const channels = [
  ["wechat", 2],
  ["wechat", 200],
  ["alipay", 1],
  ["alipay", 100],
  ["alipay", 11],
  ["alipay", 20],
  ["card", 23],
] as const;

/** Those by which the app hears what the user has done there. */
const telling: readonly number[] = [1, 2];

interface Ending {
  /** Never, when the phone ends the app while the user pays. */
  vendor: VendorOutcome | "never";
  /** When the books show the money; never when the user doesn't pay. */
  paidAfter?: number;
  /** When the user is back. */
  next?: () => unknown;
}

const closeSheet = () => phone.sheet?.cancel();

/** He pays, and his money comes in so much later; the app isn't told. */
const payWithoutAWord = (paidAfter: number) =>
  VendorScreens.standIn.fill(async ({ payment }) => {
    setTimeout(() => demo("POST /demo/pay", { payment }), paidAfter);
    return "unanswered";
  });

/** Nobody has told how he has paid, or whether. Gives what can be reported as paid. */
function comeBackWithoutAWord(): unknown[] {
  const payments: unknown[] = [];
  VendorScreens.standIn.fill(async ({ payment }) => {
    payments.push(payment);
    return "unanswered";
  });
  return payments;
}

async function lendPhone(): Promise<void> {
  await Session.forgetUser();
  signIn(backend.users.create({}));
  Session.changes.emit();
  await rest(60_000);
  expect(told, "a friend hears nothing of it").toEqual([]);
  signIn(user);
  Session.changes.emit();
  await rest(0);
}

const endings: Record<string, Ending> = {
  "he pays": { vendor: "accepted", paidAfter: 0 },
  "he pays, with late books": { vendor: "accepted", paidAfter: 30_000 },
  "he pays, and nobody says so": { vendor: "unanswered", paidAfter: 0 },
  "he pays, and nobody says so, with late books": { vendor: "unanswered", paidAfter: 30_000 },
  "he pays and closes the sheet": { vendor: "unanswered", paidAfter: 30_000, next: closeSheet },
  "the phone ends the app meanwhile": { vendor: "never", paidAfter: 0, next: startApp },
  "the phone ends the app meanwhile, with late books": {
    vendor: "never",
    paidAfter: 30_000,
    next: startApp,
  },
  "he pays and lends his phone": { vendor: "unanswered", paidAfter: 30_000, next: lendPhone },
  "he thinks better of it": { vendor: "cancelled" },
  "he comes back without a word": { vendor: "unanswered" },
};

/** The user taps to buy it, unless the sheet is still there, and then to pay. */
async function tapToPay(buy: Purchase, channel: string): Promise<void> {
  if (!phone.sheet) void buy();
  await rest(100);
  const { sheet } = phone;
  const chosen = sheet?.channels.find(({ key }) => key === channel);
  if (chosen) sheet?.selectChannel(chosen);
  void sheet?.confirmPay();
  await rest(3_000);
}

async function faultOf(
  buy: Purchase,
  [channel, type]: (typeof channels)[number],
  balance: number,
  books: object,
  ending: Ending,
) {
  demo("POST /demo/pay_types", { [channel]: type });
  demo("POST /demo/books", books);
  await StorageService.remove("openPayments"); // of many others
  await startWith(balance);

  let { vendor, paidAfter } = ending;
  const payThere = async (payment: string): Promise<VendorOutcome> => {
    await pause(1_000);
    if (paidAfter !== undefined) setTimeout(() => demo("POST /demo/pay", { payment }), paidAfter);
    return vendor === "never" ? new Promise(() => {}) : vendor;
  };
  VendorScreens.standIn.fill(({ payment = "" }) => payThere(payment));
  phone.openPage = async (page) => {
    const outcome = await payThere(JSON.stringify(page));
    AppState.changes.emit("resumed");
    return outcome === "accepted" && !page.url.startsWith("alipays:") ? true : undefined;
  };

  await tapToPay(buy, channel);
  await ending.next?.();
  vendor = "accepted";
  paidAfter = 0;
  for (let times = 0; times < 5 && told.length === 0; times++) {
    await rest(10_000);
    if (told.length === 0) await tapToPay(buy, channel);
  }
  await rest(20_000);

  const paid = demo("GET /demo/payments").filter(
    (payment: { userId: string; isPaid: boolean }) => payment.isPaid && payment.userId === user.id,
  ).length;
  const hasSaidNo = ending.vendor === "cancelled" && telling.includes(type);
  const paysInTheEnd = ending.paidAfter !== undefined || hasSaidNo;
  const isAsked = phone.questions.length > 0;
  const mayBeAsked = ending.paidAfter !== 0 && !hasSaidNo;
  const isRight = paid === Number(paysInTheEnd) && told.length === paid && (mayBeAsked || !isAsked);
  return isRight ? [] : [`paid ${paid} times, told ${told.length} times, asked ${phone.questions}`];
}

/** How a payment gets into them. */
const bookkeeping = {
  "prompt books": {},
  "late books": { lateMs: 4_000 },
  "the money before the purchase": { gapMs: 300 },
  "the purchase before the money": { isReversed: true },
  "a present": { present: 5 },
};
const balances = [0, 3];
const pageGoods = ["model", "outsideModel", "subscribe", "pack", "liveRoom", "cycle"];
const goods = Object.entries({ recharge, plan: buyOfExpert, vip: buyOnPage("vip") });
const cases = [
  ...goods.flatMap(([name, buy]) =>
    channels.flatMap((channel) => balances.map((balance) => ({ name, buy, channel, balance, books: {} }))),
  ),
  ...goods.flatMap(([name, buy]) =>
    Object.values(bookkeeping).map((books) => ({ name, buy, channel: channels[1], balance: 3, books })),
  ),
  ...pageGoods.map((name) => ({ name, buy: buyOnPage(name), channel: channels[0], balance: 0, books: {} })),
];

test.each(Object.entries(endings))("when %s, it is paid once, and he is told once", async (_, ending) => {
  const faults: string[] = [];
  for (const { name, buy, channel, balance, books } of cases)
    for (const fault of await faultOf(buy, channel, balance, books, ending))
      faults.push(`${name} by ${channel} with ${balance} diamonds, ${JSON.stringify(books)}: ${fault}`);
  expect(faults).toEqual([]);
});

const buyVip = buyOnPage("vip");

test.each(Object.entries(bookkeeping))(
  "with %s, who gives up and then pays as much for something hears of that alone",
  async (_, books) => {
    phone.answer = "confirm";
    for (const [buyFirst, buyThen, hears] of [
      [buyVip, buyVip, "success"],
      [buyVip, buyOfExpert, "paid"],
      [buyOfExpert, buyVip, "success"],
      [recharge, recharge, "充值成功"],
    ] as const) {
      demo("POST /demo/books", books);
      await startWith();
      VendorScreens.standIn.fill(async () => "unanswered");
      await tapToPay(buyFirst, "wechat");
      closeSheet();
      await rest(1_000);
      VendorScreens.standIn.fill(async ({ payment }) => {
        demo("POST /demo/pay", { payment });
        return "unanswered";
      });
      await tapToPay(buyThen, "wechat");
      await rest(150_000);
      expect([told, phone.sheet]).toEqual([[hears], null]);
    }
    const texts = vi.mocked(Toasts.show).mock.calls.map(([text]) => text);
    expect(texts).not.toContain("已到账，但未能完成购买，请重新确认");
  },
);

test("who has paid twice for a plan hears that the rest of his money is there", async () => {
  phone.answer = "confirm";
  await startWith();
  payWithoutAWord(20_000);
  await tapToPay(buyOfExpert, "wechat");
  await tapToPay(buyOfExpert, "wechat");
  await rest(60_000);
  expect([diamondsOf(user), told]).toEqual([price, ["paid", "您之前的支付已到账"]]);
  expect(Toasts.show).toHaveBeenLastCalledWith("您之前的支付已到账", "top", "充值成功", 5_000);
});

test("who has paid twice for as much time hears of both, also when both have come at once", async () => {
  phone.answer = "confirm";
  await startWith();
  const payments = comeBackWithoutAWord();
  await tapToPay(buyVip, "wechat");
  await tapToPay(buyVip, "wechat");
  for (const payment of payments) demo("POST /demo/pay", { payment });
  await rest(60_000);
  expect([diamondsOf(user), told.sort()]).toEqual([0, ["success", "您之前的支付已到账"]]);
});

test("who goes to pay once more while he pays, and then doesn't, is told once", async () => {
  phone.answer = "confirm";
  await startWith();
  const visits = [5_000, 20_000];
  VendorScreens.standIn.fill(async ({ payment }) => {
    const isFirst = visits.length === 2;
    await pause(visits.shift()!);
    if (isFirst) demo("POST /demo/pay", { payment });
    return isFirst ? "accepted" : "unanswered";
  });
  await tapToPay(buyOfExpert, "wechat");
  await tapToPay(buyOfExpert, "wechat");
  await rest(60_000);
  expect([visits, told]).toEqual([[], ["paid"]]);
});

test("a tap on a sheet that still looks for an earlier payment orders nothing when that has ended", async () => {
  demo("POST /demo/books", { gapMs: 60_000 });
  await startWith();
  VendorScreens.standIn.fill(async ({ payment }) => {
    demo("POST /demo/pay", { payment });
    return "unanswered";
  });
  await tapToPay(buyVip, "wechat");
  closeSheet();
  await rest(0);
  await tapToPay(buyVip, "wechat");
  await rest(20_000);
  expect([phone.questions, diamondsOf(user), phone.sheet?.isBusy]).toEqual([["支付结果"], price, false]);
});

test("a sheet ends with its payment, although another window has found it first", async () => {
  await startWith();
  payWithoutAWord(12_000);
  await tapToPay(recharge, "wechat");
  await rest(10_000);
  const window = new OpenPayments().init();
  await rest(0);
  window.dispose();
  expect(told).toEqual(["您之前的支付已到账"]);
  AppState.changes.emit("resumed");
  await rest(0);
  expect([told.length, phone.sheet]).toEqual([2, null]);
});

test("what is left of a large recharge shows as soon as a part of it is paid", async () => {
  await startWith();
  payWithoutAWord(5_000);
  const page = new RechargeController().init();
  page.enterAmount("6000");
  await tapToPay(() => page.buyCustomAmount() as Promise<void>, "wechat");
  const shown: string[] = [];
  phone.sheet!.subscribe("", () => shown.push(phone.sheet!.confirmButtonText));
  await rest(20_000);
  expect(shown.at(-1)).toBe("此次支付金额1000");
  page.dispose();
});

test("who closes the sheet before his payment is known, and finds the plan bought, hears that he has paid", async () => {
  await startWith();
  payWithoutAWord(4_000);
  await tapToPay(buyOfExpert, "wechat");
  closeSheet();
  await rest(1_500);
  await tapToPay(buyOfExpert, "wechat");
  await rest(60_000);
  expect(told).toEqual(["您之前的支付已到账"]);
});

test("who wants to pay once more needn't when the money comes in before he does", async () => {
  phone.answer = "confirm";
  await startWith();
  payWithoutAWord(20_000);
  await tapToPay(buyVip, "wechat");
  closeSheet();
  await rest(0);
  void buyVip();
  await rest(1_000);
  expect([phone.questions, phone.sheet === null]).toEqual([["支付结果待确认"], false]);
  await rest(30_000);
  expect([told, phone.sheet]).toEqual([["success"], null]);
});

test("money for what he was about to pay once more isn't taken for that of another thing, which he has cancelled", async () => {
  phone.answer = "confirm";
  await startWith();
  VendorScreens.standIn.fill(async () => "cancelled");
  await tapToPay(buyOfExpert, "wechat");
  closeSheet();
  payWithoutAWord(20_000);
  await tapToPay(buyVip, "wechat");
  closeSheet();
  await rest(0);
  void buyVip();
  await rest(40_000);
  expect([phone.questions, told, phone.sheet]).toEqual([["支付结果待确认"], ["success"], null]);
});

test.each([
  ["ahead", 3, () => {}],
  ["back", -3, () => {}],
  ["ahead in the phone's settings", 3, () => AppState.changes.emit("resumed")],
])("a date that is put %s while he pays makes nobody pay twice", async (_, days, comeBack) => {
  await startWith();
  payWithoutAWord(20_000);
  await tapToPay(buyVip, "wechat");
  vi.setSystemTime(Date.now() + days * 86_400_000);
  comeBack();
  await tapToPay(buyVip, "wechat");
  expect([phone.questions, phone.sheet]).toEqual([["支付结果待确认"], null]);
  await rest(60_000);
  expect([diamondsOf(user), told]).toEqual([0, ["您之前的支付已到账"]]);
});

test("after a leap of the date while he pays, the next start of the app still knows of the payment", async () => {
  await startWith();
  payWithoutAWord(60_000);
  await tapToPay(buyVip, "wechat");
  vi.setSystemTime(Date.now() + 3 * 86_400_000);
  await rest(10_000);
  const [kept] = JSON.parse(StorageService.getString("openPayments"));
  expect(Date.now() - kept.begunAt).toBeLessThan(60_000);
});

test("a payment that was given up is forgotten after a day, although the phone has slept for most of it", async () => {
  await startWith();
  comeBackWithoutAWord();
  await tapToPay(buyVip, "wechat");
  closeSheet();
  for (let sleeps = 0; sleeps < 4; sleeps++) {
    AppState.changes.emit("paused");
    vi.setSystemTime(Date.now() + 7 * 3_600_000); // the browser's own clock stands still meanwhile
    AppState.changes.emit("resumed");
    await rest(60_000);
  }
  await tapToPay(buyVip, "wechat");
  expect([phone.questions, phone.sheet === null]).toEqual([[], false]);
});

test.each([
  ["unanswered", 0],
  ["cancelled", 70_000],
] as const)(
  "who hears that his purchase isn't there yet is asked before he buys again, and hears when it has come: %s, %d ms later",
  async (outcome, laterMs) => {
    demo("POST /demo/books", { gapMs: 15_000 + laterMs });
    await startWith();
    VendorScreens.standIn.fill(async ({ payment }) => {
      demo("POST /demo/pay", { payment });
      return outcome;
    });
    await tapToPay(buyVip, "wechat");
    await rest(8_000);
    expect([phone.questions, told]).toEqual([["支付结果"], []]);
    await rest(laterMs);
    await tapToPay(buyVip, "wechat");
    expect([phone.questions, phone.sheet]).toEqual([["支付结果", "购买结果待确认"], null]);
    await rest(20_000);
    expect([diamondsOf(user), told]).toEqual([0, ["您之前的支付已到账"]]);
  },
);

test.each([
  ["open", () => {}],
  ["closed", closeSheet],
])("with the sheet %s, something else that cost as much isn't taken for the plan", async (_, next) => {
  await startWith();
  VendorScreens.standIn.fill(async () => "unanswered");
  await tapToPay(buyOfExpert, "wechat");
  next();
  for (const change of [price, -price]) book(user, change, "", "");
  await rest(60_000);
  await startApp(); // without the page that could tell
  await rest(60_000);
  expect(told).toEqual([]);
});

test.each([
  ["the purchase", 0, "支付成功"],
  ["the recharge", 1, "充值成功"],
])(
  "of a purchase and a newer recharge of as much, only %s is paid, and told as that",
  async (_, paid, title) => {
    demo("POST /demo/books", { gapMs: 3_000 });
    await startWith();
    const payments = comeBackWithoutAWord();
    await tapToPay(buyVip, "wechat");
    closeSheet();
    await tapToPay(rechargeAsMuch, "wechat");
    closeSheet();
    demo("POST /demo/pay", { payment: payments[paid] });
    await rest(60_000);
    expect(told).toEqual(["您之前的支付已到账"]);
    expect(Toasts.show).toHaveBeenLastCalledWith("您之前的支付已到账", "top", title, 5_000);
  },
);

test("who buys what is taken off sale a moment later hears that he has paid", async () => {
  await startWith();
  payWithoutAWord(5_000);
  await tapToPay(buyOfExpert, "wechat");
  closeSheet();
  isOnSale = false;
  await rest(60_000);
  expect(told).toEqual(["您之前的支付已到账"]);
});

test.each([12, 40])(
  "who has closed the sheet hears that he has paid, although the page that sells it says no for %d seconds",
  async (seconds) => {
    deliveryMs = seconds * 1_000;
    await startWith();
    payWithoutAWord(5_000);
    await tapToPay(buyOfExpert, "wechat");
    closeSheet();
    await rest(90_000);
    expect(Toasts.show).toHaveBeenCalledExactlyOnceWith("您之前的支付已到账", "top", "支付成功", 5_000);
  },
);

test("who taps to pay once more while the page that sells it lags behind the books waits, and isn't asked", async () => {
  for (const seconds of [12, 15]) {
    deliveryMs = seconds * 1_000;
    await startWith();
    payWithoutAWord(0);
    await tapToPay(buyOfExpert, "wechat");
    void phone.sheet!.confirmPay();
    await rest(20_000);
    expect([phone.questions, told, phone.sheet]).toEqual([[], ["paid"], null]);
  }
});

test.each([
  [0, 40],
  [120, 40],
  [0, 70],
])(
  "who has paid within %d s doesn't pay again unasked, although his channel denies it and the page that sells it is %d s late",
  async (seconds, lateSeconds) => {
    deliveryMs = lateSeconds * 1_000;
    await startWith();
    const pay = vi.fn(async ({ payment }) => {
      await pause(seconds * 1_000);
      demo("POST /demo/pay", { payment });
      AppState.changes.emit("resumed");
      return "cancelled" as const;
    });
    VendorScreens.standIn.fill(pay);
    await tapToPay(buyOfExpert, "wechat");
    await rest(seconds * 1_000);
    closeSheet();
    await rest(0);
    await tapToPay(buyOfExpert, "wechat");
    await rest(90_000);
    expect(pay).toHaveBeenCalledOnce();
    expect([phone.questions, told]).toEqual([["支付结果待确认"], ["您之前的支付已到账"]]);
  },
);

test("nor does he when he had cancelled something else that costs as much", async () => {
  await startWith();
  VendorScreens.standIn.fill(async () => "cancelled");
  await tapToPay(buyVip, "wechat");
  closeSheet();
  deliveryMs = 40_000;
  VendorScreens.standIn.fill(async ({ payment }) => {
    demo("POST /demo/pay", { payment });
    return "cancelled";
  });
  await tapToPay(buyOfExpert, "wechat");
  closeSheet();
  await rest(10_000);
  await tapToPay(buyOfExpert, "wechat");
  await rest(20_000);
  expect([phone.questions, phone.sheet]).toEqual([["支付结果待确认"], null]);
});

const payAtOnce = () =>
  VendorScreens.standIn.fill(async ({ payment }) => {
    demo("POST /demo/pay", { payment });
    return "accepted";
  });

test.each([
  [
    "on another phone",
    async () => {
      for (const change of [price, -price]) book(user, change, "", "");
    },
  ],
  [
    "for a plan whose page lags",
    async () => {
      payAtOnce();
      deliveryMs = 25_000;
      await tapToPay(buyAnotherPlan, "wechat");
    },
  ],
])(
  "what he has cancelled he can buy later like anything else, although as much was paid %s",
  async (_, payAsMuch) => {
    await startWith();
    VendorScreens.standIn.fill(async () => "cancelled");
    await tapToPay(buyOfExpert, "wechat");
    closeSheet();
    await rest(30_000);
    await payAsMuch();
    await rest(60_000);
    payAtOnce();
    deliveryMs = 0;
    told = [];
    await tapToPay(buyOfExpert, "wechat");
    expect([phone.questions, told, phone.sheet]).toEqual([[], ["paid"], null]);
  },
);

test.each([
  ["failed", 5_000],
  ["failed", 20_000],
  ["cancelled", 20_000],
] as const)(
  "who has closed the sheet is asked, and hears that he has paid, although his channel said %s when nobody could look for %i ms",
  async (answer, offlineMs) => {
    await startWith();
    VendorScreens.standIn.fill(async ({ payment }) => {
      isOffline = true;
      setTimeout(() => {
        isOffline = false;
      }, offlineMs);
      setTimeout(() => demo("POST /demo/pay", { payment }), 90_000);
      return answer;
    });
    await tapToPay(buyVip, "wechat");
    closeSheet();
    await rest(70_000);
    await tapToPay(buyVip, "wechat");
    await rest(60_000);
    expect([phone.questions, told]).toEqual([["支付结果待确认"], ["您之前的支付已到账"]]);
  },
);

test.each([
  ["stays", () => {}],
  ["closes the sheet", closeSheet],
])(
  "who has cancelled and %s can buy it later, although the first look into the books got lost",
  async (_, next) => {
    await startWith();
    VendorScreens.standIn.fill(async () => {
      isOffline = true;
      setTimeout(() => {
        isOffline = false;
      }, 5_000);
      return "cancelled";
    });
    await tapToPay(buyVip, "wechat");
    next();
    await rest(10_000);
    payAtOnce();
    await tapToPay(buyVip, "wechat");
    expect([phone.questions, told, phone.sheet]).toEqual([[], ["success"], null]);
  },
);

test("who cancels in 支付宝 hears so after one look, and if he has paid after all, that too", async () => {
  demo("POST /demo/pay_types", { alipay: 1 });
  await startWith();
  VendorScreens.standIn.fill(async ({ payment }) => {
    isOffline = true;
    setTimeout(() => {
      isOffline = false;
      demo("POST /demo/pay", { payment });
    }, 10_500);
    return "cancelled";
  });
  await tapToPay(buyVip, "alipay");
  await rest(8_000);
  expect(Toasts.show).toHaveBeenLastCalledWith("支付取消", undefined);
  await rest(20_000);
  expect([told, phone.sheet]).toEqual([["success"], null]);
});

/** It seems not to open, and takes the money 20 s later. */
async function payBySlowAlipay() {
  demo("POST /demo/pay_types", { alipay: 11 });
  await startWith();
  phone.openPage = async (page) => {
    setTimeout(() => demo("POST /demo/pay", { payment: JSON.stringify(page) }), 20_000);
    return false;
  };
  await tapToPay(buyVip, "alipay");
}

test("who seems not to have left for 支付宝 may pay at once in another way, and hears of both when he has paid there", async () => {
  await payBySlowAlipay();
  payWithoutAWord(0);
  await tapToPay(buyVip, "wechat");
  await rest(60_000);
  expect([phone.questions, diamondsOf(user), told]).toEqual([[], 0, ["success", "您之前的支付已到账"]]);
});

test.each([
  ["before he taps to pay again", 0, ["支付结果待确认"]],
  ["while that tap orders", 5_000, []],
])("who leaves for 支付宝 after all, %s, makes no second payment unasked", async (_, afterMs, questions) => {
  await payBySlowAlipay();
  const secondPayments = comeBackWithoutAWord();
  setTimeout(() => AppState.changes.emit("paused"), afterMs);
  lookMs = 4_000;
  await rest(1);
  await tapToPay(buyVip, "wechat");
  await rest(60_000);
  expect([phone.questions, secondPayments, told.length]).toEqual([questions, [], 1]);
});

test("who has no 支付宝, and then recharges as much in another way, hears of it at once", async () => {
  demo("POST /demo/pay_types", { alipay: 11 });
  await startWith();
  phone.openPage = async () => false;
  await tapToPay(buyVip, "alipay");
  closeSheet();
  VendorScreens.standIn.fill(async ({ payment }) => {
    AppState.changes.emit("paused");
    demo("POST /demo/pay", { payment });
    return "accepted";
  });
  await tapToPay(rechargeAsMuch, "wechat");
  expect([phone.sheet, diamondsOf(user)]).toEqual([null, price]);
});

test("a web page that has heard 取消 hears of it when the money comes after all", async () => {
  await startWith();
  payWithoutAWord(20_000);
  const onPaidLate = vi.fn();
  const order = { params: { id: "7", price, source: "vip" } };
  const selling = payForPage(order, { mayRunChannels: true, onPaidLate });
  await tapToPay(async () => {}, "wechat");
  closeSheet();
  expect([await selling, onPaidLate.mock.calls]).toEqual(["cancel", []]);
  await rest(60_000);
  expect(onPaidLate).toHaveBeenCalledOnce();
});

test.each([
  ["is answered", "answered", () => {}],
  ["outlives the app", "answered late", startApp],
] as const)(
  "of two orders alike, one that got lost isn't told as the other, which %s",
  async (_, fate, next) => {
    phone.answer = "confirm";
    await startWith(100);
    orderFate = "lost";
    await tapToPay(buyVip, "");
    await rest(10_000);
    orderFate = fate;
    await tapToPay(buyVip, "");
    await next();
    await rest(180_000);
    expect([diamondsOf(user), told.length]).toEqual([100 - price, 1]);
    const texts = vi.mocked(Toasts.show).mock.calls.map(([text]) => text);
    expect(texts).not.toContain("您之前的支付没有成功，没有扣款"); // he has what he wanted
  },
);

test("an order that is made while somebody looks into the books isn't told as an earlier one, too", async () => {
  phone.answer = "confirm";
  await startWith(100);
  orderFate = "lost";
  await tapToPay(buyVip, "");
  await rest(10_000);
  orderFate = "answered";
  lookMs = 2_000;
  void phone.sheet!.confirmPay();
  for (let seconds = 0; seconds < 60; seconds++) {
    AppState.changes.emit("resumed");
    await rest(1_000);
  }
  expect([diamondsOf(user), told]).toEqual([100 - price, ["success"]]);
});

test("of two payments alike, one that comes in is told once", async () => {
  phone.answer = "confirm";
  await startWith();
  VendorScreens.standIn.fill(async () => "unanswered");
  await tapToPay(recharge, "wechat");
  closeSheet();
  payWithoutAWord(20_000);
  void recharge();
  await rest(1_000);
  await tapToPay(recharge, "wechat");
  closeSheet();
  await rest(120_000);
  expect(told).toHaveLength(1);
});

test.each([
  ["its reply gets lost", "taken", () => {}],
  ["another page takes the place of the sheet", "answered late", () => phone.sheet?.dispose()],
  ["the app ends", "answered late", startApp],
  ["he lends his phone", "answered late", lendPhone],
] as const)("an order of the diamonds is told once, although %s", async (_, fate, next) => {
  await startWith(100);
  orderFate = fate;
  void tapToPay(buyVip, "");
  await rest(1_000);
  await next();
  await rest(30_000);
  expect([diamondsOf(user), told.length]).toEqual([100 - price, 1]);
});

test("an order that nobody has taken isn't known to have failed before two minutes are over", async () => {
  await startWith(100);
  orderFate = "lost";
  await tapToPay(buyVip, "");
  vi.setSystemTime(Date.now() + 600_000); // the phone's clock was late
  await rest(10_000);
  expect(Toasts.show).toHaveBeenLastCalledWith("支付结果待确认，请稍后再试", undefined);
  orderFate = "answered";
  await tapToPay(buyVip, "");
  expect([phone.questions, phone.sheet]).toEqual([["支付结果待确认"], null]);
  await rest(150_000);
  expect(Toasts.show).toHaveBeenLastCalledWith("您之前的支付没有成功，没有扣款", "top", "支付失败", 5_000);
  await tapToPay(buyVip, "");
  expect([phone.questions.length, diamondsOf(user)]).toEqual([1, 100 - price]);
});
