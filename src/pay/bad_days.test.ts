/*
 * Simulates 300 days of paying with a real `PayController` between a faked backend, a faked vendor
 * screen and a second window. These share one small set of books per day: the diamonds, the
 * orders, the payments not yet shown and who has bought. The sheet is tapped until it reports an
 * end; `lies` gathers what contradicts the books, and `course` tells the day's story when a check
 * fails. All chance comes from one seeded sequence, so an added or removed roll changes what
 * follows in that day.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { ResourceConfigItems } from "../core/config/resource_api.ts";
import type { ApiResponse } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { accept, fakeBackend, refuse, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { AppState } from "../platform/app_state.ts";
import { type VendorOutcome, VendorScreens } from "../platform/vendor_screens.ts";
import type { ConfirmSheetConfig } from "../ui/dialogs/confirm_sheet.tsx";
import { fromCents, toCents } from "./amounts.ts";
import { PayController } from "./pay_controller.ts";

/*
 * Requests and replies get lost, vendors say nothing or the opposite of what has happened, money is shown late, what was
 * paid for is gone, and a second window buys and recharges meanwhile. Whatever happens, nobody pays for what he has, and
 * what he is told agrees with the books. Each seed is another day.
 */

const said = vi.hoisted(() => ({ hear: (_title: string, _content: string): string => "" }));
// Vitest lifts this mock above the imports, which is why `said` has to come from `vi.hoisted`.
// Each day puts its own `hear` there.
vi.mock("../ui/dialogs/confirm_sheet.tsx", () => ({
  showConfirmSheet: async ({ title = "", content = "" }: ConfirmSheetConfig) => said.hear(title, content),
}));

/** Random, and the same for every run. */
function diceOf(seed: number) {
  // The state must not be 0, or it would stay 0. The modulus is prime, so a start between 1 and
  // the modulus never leads there, and the products stay small enough to be exact.
  let state = seed * 7919 + 1;
  const roll = () => {
    state = (state * 16_807) % 2_147_483_647;
    return state / 2_147_483_647;
  };
  return {
    chance: (share: number) => roll() < share,
    pick: <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)]!,
  };
}

/**
 * An entry that stands twice is twice as likely: an accepted payment that is really paid comes up
 * in two of nine picks.
 */
const outcomes: readonly [VendorOutcome, isPaid: boolean][] = [
  ["accepted", true],
  ["accepted", true],
  ["unanswered", true],
  ["unanswered", false],
  ["cancelled", false],
  ["failed", false],
  // These are wrong.
  ["accepted", false],
  ["cancelled", true],
  ["failed", true],
];

/**
 * An order with `buyType` also buys what is paid for; one without it just brings in money.
 */
interface Order {
  payAmt: number;
  buyType?: number;
}

async function pay(seed: number, users: UserService) {
  const { chance, pick } = diceOf(seed);
  const isRecharge = chance(0.4);
  const price = toCents(pick([30, 18, 99.9]));
  const channel = { button: "wechat", content: pick(["", '{"limit":10}', '{"limit":50}']) };
  const course: string[] = [];
  const lies: string[] = [];
  const orders: Order[] = [];
  // Payments that the vendor has taken but the books don't show yet, oldest first.
  const late: (() => void)[] = [];
  let diamonds = toCents(pick([0, 5, 12.5, 100]));
  users.user = UserInfoModel.create({ id: "7", paoGold: fromCents(diamonds) });
  const records: object[] = [];
  const move = (change: number) => {
    diamonds += change;
    records.unshift({
      id: String(records.length + 1),
      goldChange: fromCents(Math.abs(change)),
      goldSign: change < 0 ? -1 : 2,
    });
  };
  let paid = 0;
  let hasJustPaid = false;
  let boughtBy: "nobody" | "sheet" | "other window" = "nobody";
  let end = "";

  // The sheet, a late payment and the other window all buy through here. A refusal leaves the
  // books as they were, and since "已购买" is checked first, nothing is charged twice.
  const buy = (buyer: typeof boughtBy) => {
    if (boughtBy !== "nobody") return refuse("已购买");
    if (diamonds < price) return refuse("余额不足");
    if (chance(0.15)) return refuse("优惠券不可用");
    move(-price);
    boughtBy = buyer;
    return accept();
  };
  /** Odd sums: a balance can't tell two of the same size apart. */
  const actElsewhere = () => {
    if (!isRecharge && chance(0.1)) buy("other window");
    if (chance(0.1)) move(7);
    // The other window can't spend more than there is: of 100 cents, a pick of 237 takes 100.
    if (chance(0.1)) move(-Math.min(diamonds, pick([237, 119, 83, 311])));
    course.push(`another window leaves ${diamonds}, bought by ${boughtBy}`);
  };
  /** Loses a request on its way, or its reply. */
  const onBadLine = (path: string, answer: (data: unknown) => ApiResponse<unknown>) => (data: unknown) => {
    const isLost = chance(0.1);
    // A lost request never reaches `answer`, while a lost reply comes after `answer` has changed
    // the books. The caller sees `unreachable` both times and can't tell which it was.
    const reply = isLost ? unreachable : answer(data);
    const arrives = !isLost && !chance(0.15);
    course.push(`${path} ${isLost ? "lost" : arrives ? "answered" : "done, but not answered"}`);
    return arrives ? reply : unreachable;
  };
  const endpoints: Record<string, (data: unknown) => ApiResponse<unknown>> = {
    "/user/usr-do/userInfo": () => accept(UserInfoModel.create({ id: "7", paoGold: fromCents(diamonds) })),
    "/user/usr-do/gold/list": () => {
      // Each look at the records that gets through first brings in one late payment, so asking
      // again can find what was missing before.
      late.shift()?.();
      return accept({ rows: records });
    },
    "/resource/app-do/list": () => accept(ResourceConfigItems.fromJson([channel])),
    "/plan/app-plan-do/order": () => buy("sheet"),
    "/user/app-pay/pay1": (data) => {
      const order = data as Order;
      if (order.buyType && boughtBy !== "nobody") return refuse("已购买");
      // With a price of 3000 and 1250 diamonds there, in cents, an order above 1750 is a lie.
      if (!isRecharge && toCents(order.payAmt) > price - diamonds) lies.push("asked for money that is there");
      // The order's index travels as `prepayid` and comes back to the vendor screen as `payment`,
      // which finds the order by it.
      const number = orders.push(order) - 1;
      return accept({ type: 2, data: JSON.stringify({ prepayid: String(number) }) });
    },
  };
  fakeBackend(
    Object.fromEntries(Object.entries(endpoints).map(([path, answer]) => [path, onBadLine(path, answer)])),
  );
  VendorScreens.standIn.fill(async ({ payment }) => {
    await new Promise(setImmediate); // the user is away
    actElsewhere();
    const { payAmt, buyType } = orders[Number(payment)]!;
    const [outcome, isPaid] = pick(outcomes);
    course.push(`${payAmt} ${isPaid ? "paid" : "not paid"}, ${outcome}`);
    hasJustPaid = isPaid;
    if (!isPaid) return outcome;
    paid += toCents(payAmt);
    // The money comes in before the purchase. If `buy` refuses, it stays as diamonds.
    late.push(() => {
      move(toCents(payAmt));
      if (buyType) buy("sheet");
    });
    // When the vendor wrongly says that nothing was paid, the books show the money at once.
    // Otherwise each waiting payment has a chance of 0.6, and the first that misses holds up those
    // behind it.
    const isShownAtOnce = outcome === "cancelled" || outcome === "failed";
    while (late.length > 0 && (isShownAtOnce || chance(0.6))) late.shift()!();
    if (outcome === "accepted") AppState.changes.emit("resumed"); // the answer comes after the user
    return outcome;
  });
  said.hear = (title, content) => {
    course.push(`"${title}: ${content}"`);
    const isTrue = {
      支付失败: !hasJustPaid,
      支付成功: hasJustPaid,
      支付结果: paid > 0 && boughtBy === "nobody",
    }[title];
    // Titles that aren't in the table give undefined and are not judged.
    if (isTrue === false) lies.push(title);
    return title === "支付结果待确认" && hasJustPaid ? "cancel" : "confirm";
  };

  const sheet = openController(
    new PayController(
      {
        type: isRecharge ? "recharge" : "plan",
        price: fromCents(price),
        params: { id: "p" },
        checkIsBought: async () => (chance(0.1) ? null : boughtBy !== "nobody"),
      },
      [],
      (result) => {
        end ||= result;
        // Disposing waits until the code that reported the result has run to its end.
        queueMicrotask(() => sheet.dispose());
      },
    ),
  );
  const rest = async () => {
    // Gives at least eight turns, and more while the sheet is busy. Each lets waiting promises go
    // on and then fires the timers that are set, but not those that they set anew.
    for (let turn = 0; turn < 8 || sheet.isBusy; turn++) {
      await new Promise(setImmediate);
      vi.runOnlyPendingTimers();
    }
  };
  await rest();
  // A sheet that never comes to an end stops after 200 taps with `end` empty, which the test
  // rejects.
  for (let taps = 0; end === "" && taps < 200; taps++) {
    course.push(sheet.confirmButtonText);
    void sheet.confirmPay();
    // A double tap: the second comes before the first is done and must not lead to another
    // payment.
    void sheet.confirmPay();
    await rest();
    if (hasJustPaid && chance(0.1)) sheet.cancel(); // to look later
    if (chance(0.2)) actElsewhere();
  }
  // What is still late is entered before the result is put together, so that `boughtBy` counts
  // purchases that came with it.
  for (const show of late) show();
  return { isRecharge, price, paid, boughtBy, end, lies, course: course.join("\n") };
}

beforeEach(() => {
  Session.token = "t";
  Session.userId = "7";
  // `setImmediate` stays real, since `rest` and the vendor screen wait on it.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
});

test("on a bad day nobody pays too much, and what he is told is true", async () => {
  for (let seed = 1; seed <= 300; seed++) {
    // Payments remembered from one day must not reach into the next.
    await StorageService.remove("openPayments");
    const users = Container.put(UserService, new UserService());
    const { isRecharge, price, paid, boughtBy, end, lies, course } = await pay(seed, users);
    const day = `Day ${seed}, ${price}:\n${course}`;
    expect(lies, day).toEqual([]);
    expect(end, day).not.toBe("");
    // This holds for recharges only: while a plan is being paid, the other window may spend what
    // has come in, and more has to follow.
    if (isRecharge) expect(paid, day).toBeLessThanOrEqual(price);
    if (end === "success") expect(isRecharge ? paid === price : boughtBy !== "nobody", day).toBe(true);
  }
  Container.put(UserService, new UserService()); // the last one would go on asking for what got lost
}, 60_000);
