/*
 * Takes orders paid from the user's balance and payments that come in through a channel. pay1
 * checks an order, keeps it as an unpaid payment and returns a ticket that holds its id. Any later
 * text with that id, from a control or from the page shown after paying, goes through receive,
 * which marks the payment and lets takeIn book the diamonds and then make the purchase the order
 * names. The list of payments lives in paymentEndpoints and is shared by these handlers and the
 * pages, so it lasts as long as the backend's process at most.
 */
import { randomUUID } from "node:crypto";
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { book, booksOf, diamondsOf, swapLast } from "../books.ts";
import { RoomMessageType } from "../room_chats.ts";
import { buy, buyWithPoints, discountOn, findOffer, type SaleKind, saleKinds } from "../shop.ts";
import type { User } from "../users.ts";
import { originOf } from "./config.ts";

/** What an order sends. */
interface OrderData {
  id?: string;
  couponId?: number;
  saleCode?: string;
  kefuId?: number;
  freeAmt?: number;
  /** The live room in which it was ordered. */
  roomId?: number;
  /** Of an order that is paid through a channel: the channel, the amount, and what it also buys. */
  bigType?: string;
  payAmt: number;
  /**
   * Names one of the products; its gold then counts instead of payAmt.
   */
  itemId?: string;
  buyId?: string;
  /**
   * Decides what kind of thing is bought, while buyId says which one. Without a matching kind the
   * payment is a plain recharge.
   */
  buyType?: number;
  /**
   * Kept apart from couponId and put in its place when the purchase is made.
   */
  buyCouponId?: number;
}

/** Money that comes in through a channel. */
interface IncomingPayment {
  id: string;
  userId: string;
  order: OrderData;
  /**
   * Goes from false to true once, in receive, and is what keeps a repeated report from being
   * booked again.
   */
  isPaid: boolean;
}

/** How payments through a channel get into the books. */
const promptBooks = {
  /** So much later than they are reported. */
  lateMs: 0,
  /** The purchase so much later than its money. */
  gapMs: 0,
  /** The purchase stands before its money. */
  isReversed: false,
  /** What a recharge brings beside its diamonds. */
  present: 0,
};

/**
 * The ids count from "1", so the product for 30 has the id "2".
 */
const products = [6, 30, 68, 128, 328, 648].map((price, index) => ({
  id: String(index + 1),
  productId: `diamonds_${price}`,
  payAmt: price,
  gold: price,
}));

const channelNames: Record<string, string> = { wechat: "微信支付", alipay: "支付宝", card: "银行卡" };
const kinds = Object.entries(saleKinds) as [SaleKind, (typeof saleKinds)[SaleKind]][];

/** Orders, and the money that comes in for them. */
export function paymentEndpoints(backend: Backend) {
  const payments: IncomingPayment[] = [];
  /** The number of the way in which each channel is run at the moment. */
  const payTypes: Record<string, number> = { wechat: 2, alipay: 1, card: 23 };
  // A copy, because the control below writes into it, and promptBooks must keep the usual values
  // to return to.
  const bookkeeping = { ...promptBooks };

  // A kind with an empty path gets no order endpoint of its own here.
  for (const [kind, { path }] of kinds.filter(([, { path }]) => path !== ""))
    backend.on(path, (order: OrderData, caller) => {
      const user = backend.member(caller);
      // Whatever findOffer or buy throws ends the request here, so the room never hears of a
      // purchase that failed.
      buy(user, kind, findOffer(backend, kind, order.id, user), order);
      if (order.roomId) tellRoom(backend, order.roomId, user, kind);
    });

  backend.on("/activity/app-point/order", ({ goodId, type, goodType }, caller) => {
    const user = backend.member(caller);
    const kind = type === 2 ? "pack" : "plan";
    // Goods with a goodType are found by a joined id: goodId 7 with goodType 2 becomes "7-2".
    const id = goodType === undefined ? goodId : `${goodId}-${goodType}`;
    buyWithPoints(user, kind, findOffer(backend, kind, id, user));
  });

  backend.on("/user/app-pay/pay1", (order: OrderData, caller) => {
    const user = backend.member(caller);
    const type = payTypes[order.bigType ?? ""];
    if (!type) throw new Refusal(400, "请选择支付方式");
    // Written as a negation so that a missing amount or NaN is refused too; payAmt <= 0 would be
    // false for both and let them pass.
    if (!(order.payAmt > 0)) throw new Refusal(400, "支付金额有误");
    const kind = kindBoughtBy(order);
    // The offer itself is not used. The call is there for its refusal, which comes before a
    // payment is begun and money is asked for.
    if (kind) findOffer(backend, kind, order.buyId, user);
    const payment = { id: randomUUID(), userId: user.id, order: { ...order }, isPaid: false };
    payments.push(payment);
    return { type, data: ticketFor(payment, type, originOf(caller)) };
  });

  /** A vendor reports a payment, by any text that holds its id. Reported again, it changes nothing. */
  const receive = (text: string): boolean => {
    // The ids are random UUIDs, so looking for one inside the text is enough, whether the text is
    // JSON, a query string or the bare id.
    const payment = payments.find(({ id }) => text.includes(id));
    const user = payment && backend.users.find(payment.userId);
    if (!user || payment.isPaid) return false;
    // Set before the booking, which may wait for lateMs; a second report during that wait must
    // already find the payment taken.
    payment.isPaid = true;
    // lateMs is read now, but takeIn reads the other settings when it runs, so a change made
    // during the wait still applies to this payment.
    afterMs(backend, bookkeeping.lateMs, () => takeIn(backend, user, payment.order, bookkeeping));
    return true;
  };
  backend.control(
    "POST /demo/pay",
    '{"payment": "…"}: a vendor reports a payment, by a text that holds its id',
    ({ payment }) => ({ isPaid: receive(payment) }),
  );
  backend.control(
    "GET /demo/payments",
    "the payments that were begun, and what became of them",
    () => payments,
  );
  backend.control("GET /demo/books", "by phone: what a user has, and how many orders were paid", () =>
    Object.fromEntries(
      backend.users.records.users.map((user) => [
        user.phone,
        { diamonds: diamondsOf(user), points: user.points, orders: booksOf(user).orders.length },
      ]),
    ),
  );
  // promptBooks is laid down first, so settings that are not named fall back to the usual and {}
  // resets them all.
  backend.control(
    "POST /demo/books",
    '{"lateMs": 4000, "gapMs": 300, "isReversed": true, "present": 5}: how payments get into the books from now on: ' +
      "late, the purchase after its money, listed the other way round, with a present for a recharge; {} as usual",
    (order) => Object.assign(bookkeeping, promptBooks, order),
  );
  // Unlike the books, nothing is reset here: channels that are not named keep their number. A
  // channel set to 0 is refused by pay1.
  backend.control(
    "POST /demo/pay_types",
    '{"alipay": 100}: by which way a channel is run from now on; 200 and 100 are pages, 11 and 20 codes',
    (types) => Object.assign(payTypes, types),
  );

  discountEndpoints(backend);
  rechargeEndpoints(backend);
  payPages(backend, receive, payments);
}

/** The viewers of a live room hear what is bought there. */
const tellRoom = (backend: Backend, roomId: number, { id, name }: User, kind: SaleKind) =>
  backend.roomChats.say(roomId, {
    type: RoomMessageType.buy,
    userId: id,
    userName: name,
    message: `购买了${saleKinds[kind].name}`,
  });

/**
 * A missing buyType is looked up as 0.
 */
const kindBoughtBy = ({ buyType }: OrderData): SaleKind | undefined =>
  kinds.find(([, { buyTypes }]) => (buyTypes as readonly number[]).includes(buyType ?? 0))?.[0];

/** The diamonds come first: when the purchase fails, they stay with the user. */
function takeIn(
  backend: Backend,
  user: User,
  order: OrderData,
  { gapMs, isReversed, present }: typeof promptBooks,
): void {
  const { payAmt, itemId, bigType = "" } = order;
  const product = products.find(({ id }) => id === itemId);
  const kind = kindBoughtBy(order);
  // The present is for recharges alone. With a present of 5, a payment of 30 brings 35 diamonds
  // when it buys nothing and 30 when it names a purchase.
  const gold = (product?.gold ?? payAmt) + (kind ? 0 : present);
  book(user, gold, "充值", channelNames[bigType] ?? "");
  if (!kind) return;
  afterMs(backend, gapMs, () => {
    try {
      // The offer is looked up again, since it may have changed between pay1 and the payment.
      const offer = findOffer(backend, kind, order.buyId, user);
      // The order's own couponId is replaced even when buyCouponId is missing, so a purchase made
      // this way uses the latter or no coupon.
      buy(user, kind, offer, { ...order, couponId: order.buyCouponId });
      // A refused purchase skips this line; with no purchase entry to swap, the recharge would
      // otherwise be exchanged with something older.
      if (isReversed) swapLast(user);
    } catch (error) {
      // A refusal ends here quietly because the money has already been booked. Other errors are
      // passed on.
      if (!(error instanceof Refusal)) throw error;
    }
  });
}

/**
 * Without a delay run is called at once, not through a timer, so the books are up to date by the
 * time receive returns.
 */
const afterMs = (backend: Backend, ms: number, run: () => void) => (ms > 0 ? backend.after(ms, run) : run());

/** What the app hands to a channel. */
function ticketFor({ id, order }: IncomingPayment, type: number, origin: string): string {
  const page = `${origin}/h5/pay?payment=${id}`;
  // Each form differs in shape but contains the payment's id, which receive relies on. Numbers
  // without a case of their own, such as 200, get the plain address of the payment page.
  switch (type) {
    case 2:
      return JSON.stringify({
        appid: "wx-demo",
        partnerid: "demo",
        prepayid: id,
        package: "Sign=WXPay",
        noncestr: id.slice(0, 8),
        timestamp: String(Math.floor(Date.now() / 1000)),
        sign: "demo",
      });
    case 1:
      return new URLSearchParams({ out_trade_no: id, total_amount: String(order.payAmt) }).toString();
    case 100:
      return `<!doctype html><meta charset="utf-8"><script>location.replace(${JSON.stringify(page)})</script>`;
    case 23:
      return JSON.stringify({ payment: id });
    default:
      return page;
  }
}

function discountEndpoints(backend: Backend) {
  backend.on("/user/app-pay/freeAmt", ({ code, payAmt }, caller) => {
    backend.member(caller);
    const off = discountOn(payAmt, { kefuId: code });
    // Having no discount is a normal answer here, an empty object, while an unknown sale code
    // below is refused.
    return off > 0 ? { freeAmt: String(off), message: `客服专享立减${off}钻` } : {};
  });
  backend.on("/user/app-pay/freeAmtBySaleCode", ({ saleCode, payAmt }, caller) => {
    backend.member(caller);
    const off = discountOn(payAmt, { saleCode });
    if (off === 0) throw new Refusal(400, "口令码不存在");
    return off;
  });
}

function rechargeEndpoints(backend: Backend) {
  backend.on("/user/usr-do/payItem/rsp", () => products);

  // A receipt of the demo's app store names its diamonds: "demo-30-" and something new each time.
  backend.on("/user/app-pay/ios/notify", ({ receiptDate }: { receiptDate: string }, caller) => {
    const user = backend.member(caller);
    // "demo-30-a-b" gives 30. "demo" doesn't match and gives NaN, and "demo-0-x" gives 0; both are
    // falsy and refused below. At least one character must follow the second hyphen.
    const gold = Number(/^demo-(\d+)-./.exec(receiptDate)?.[1]);
    if (!gold) throw new Refusal(400, "票据无效");
    const { receipts } = booksOf(user);
    // A receipt that is already known is answered without an error but books nothing. The set
    // belongs to the user's books, so receipts are remembered per user.
    if (!receipts.has(receiptDate)) book(user, gold, "充值", "应用商店");
    receipts.add(receiptDate);
  });

  const json = JSON.stringify;
  backend.configure((origin) => ({
    app_recharge: [
      {
        button: "wechat",
        title: "微信支付",
        content: json({ tip: "大额订单 单笔限额5000元", limit: "5000" }),
      },
      { button: "alipay", title: "支付宝", content: "" },
      {
        button: "card",
        title: "银行卡",
        content: json({ limit: 1000 }),
        href: `${origin}/h5/pay/card?userId=USERID&token=TOKEN`,
      },
    ],
    app_recharge_coupon: [
      {
        button: "saleCode",
        content: json({ notice: "输入立减", toast: "口令码由专家或客服发放，付款时输入即可享受立减。" }),
      },
      { button: "kefu", content: json({ notice: "客服专享" }) },
    ],
  }));
}

/** Pages on which a payment is made; one whose address says "pay=success" has done its work. */
function payPages(
  backend: Backend,
  receive: (payment: string) => boolean,
  payments: readonly IncomingPayment[],
) {
  const page = (body: string) => ({
    type: "text/html; charset=utf-8",
    body: `<!doctype html><html lang="zh-CN"><meta name="viewport" content="width=device-width"><title>支付</title>
<script src="/web_bridge.js"></script><link rel="stylesheet" href="/h5/site.css"><body>${body}</body></html>`,
  });
  backend.serve("/h5/pay", (query) => {
    const payment = payments.find(({ id }) => id === query.get("payment"));
    if (!payment) return page("<p>没有找到这笔支付</p>");
    const done = `/h5/pay/done?pay=success&payment=${payment.id}`;
    return page(
      `<div class="card"><h1>待支付 ¥${payment.order.payAmt}</h1><a class="button" href="${done}">确认付款</a></div>`,
    );
  });
  backend.serve("/h5/pay/done", (query) => {
    // A missing id becomes "-", a text that holds no payment's id, so receive changes nothing.
    receive(query.get("payment") ?? "-");
    return page("<p>支付成功</p>");
  });
  // Asks the app what was ordered.
  backend.serve("/h5/pay/card", () =>
    page(`<script>
window.appSetJs = (text) => location.replace("/h5/pay?payment=" + JSON.parse(text).params.payParam.data.payment);
window.jsSetApp?.postMessage(JSON.stringify({ type: 10 }));
</script>`),
  );
}
