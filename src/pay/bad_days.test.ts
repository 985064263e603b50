import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { ResourceConfigItems } from "../core/config/resource_api.ts";
import type { ApiResponse } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { accept, fakeBackend, refuse, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { AppState } from "../platform/app_state.ts";
import { type VendorOutcome, VendorScreens } from "../platform/vendor_screens.ts";
import type { ConfirmSheetConfig } from "../ui/dialogs/confirm_sheet.tsx";
import { fromCents, toCents } from "./amounts.ts";
import { PayController } from "./pay_controller.ts";

/*
 * Requests and replies get lost, vendors say nothing, money is shown late. Whatever happens, nobody pays more than the
 * price, and who is told that he has paid has what he paid for. Each seed is another day.
 */

const sheets = vi.hoisted(() => ({ answer: (_title = ""): string => "" }));
vi.mock("../ui/dialogs/confirm_sheet.tsx", () => ({
  showConfirmSheet: async ({ title }: ConfirmSheetConfig) => sheets.answer(title),
}));

/** Random, and the same for every run. */
function diceOf(seed: number) {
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

const outcomes: readonly [VendorOutcome, isPaid: boolean][] = [
  ["accepted", true],
  ["unanswered", true],
  ["unanswered", false],
  ["cancelled", false],
  ["failed", false],
];

interface Order {
  payAmt: number;
  buyType?: number;
}

async function pay(seed: number, users: UserService) {
  const { chance, pick } = diceOf(seed);
  const isRecharge = chance(0.4);
  const price = toCents(pick([30, 18, 99.9]));
  const before = toCents(pick([0, 5, 12.5, 100]));
  const channel = { button: "wechat", content: pick(["", '{"limit":10}', '{"limit":50}']) };
  users.user = UserInfoModel.create({ id: "7", paoGold: fromCents(before) });
  const course: string[] = [];
  const orders: Order[] = [];
  const late: (() => void)[] = [];
  let diamonds = before;
  let paid = 0;
  let hasJustPaid = false;
  let isBought = false;
  let end = "";

  const buy = () => {
    if (isBought) return refuse("已购买");
    if (diamonds < price) return refuse("余额不足");
    diamonds -= price;
    isBought = true;
    return accept();
  };
  /** Loses a request on its way, or its reply. */
  const onBadLine = (path: string, answer: (data: unknown) => ApiResponse<unknown>) => (data: unknown) => {
    const isLost = chance(0.1);
    const reply = isLost ? unreachable : answer(data);
    const arrives = !isLost && !chance(0.15);
    course.push(`${path} ${isLost ? "lost" : arrives ? "answered" : "done, but not answered"}`);
    return arrives ? reply : unreachable;
  };
  const endpoints: Record<string, (data: unknown) => ApiResponse<unknown>> = {
    "/user/usr-do/userInfo": () => {
      late.shift()?.();
      return accept(UserInfoModel.create({ id: "7", paoGold: fromCents(diamonds) }));
    },
    "/resource/app-do/list": () => accept(ResourceConfigItems.fromJson([channel])),
    "/plan/app-plan-do/order": buy,
    "/user/app-pay/pay1": (data) => {
      const number = orders.push({ ...(data as Order) }) - 1;
      return accept({ type: 2, data: JSON.stringify({ prepayid: String(number) }) });
    },
  };
  fakeBackend(
    Object.fromEntries(Object.entries(endpoints).map(([path, answer]) => [path, onBadLine(path, answer)])),
  );
  VendorScreens.standIn.fill(async ({ payment }) => {
    await new Promise(setImmediate); // the user is away
    const { payAmt, buyType } = orders[Number(payment)]!;
    const [outcome, isPaid] = pick(outcomes);
    course.push(`${payAmt} ${isPaid ? "paid" : "not paid"}, ${outcome}`);
    hasJustPaid = isPaid;
    if (!isPaid) return outcome;
    paid += toCents(payAmt);
    late.push(() => {
      diamonds += toCents(payAmt);
      if (buyType) buy();
    });
    while (late.length > 0 && chance(0.6)) late.shift()!();
    if (outcome === "accepted") AppState.changes.emit("resumed"); // the answer comes after the user
    return outcome;
  });
  sheets.answer = (title) => (title === "支付结果待确认" && hasJustPaid ? "cancel" : "confirm");

  const sheet = openController(
    new PayController(
      {
        type: isRecharge ? "recharge" : "plan",
        price: fromCents(price),
        params: { id: "p" },
        checkIsBought: async () => isBought,
      },
      [],
      (result) => {
        end ||= result;
        queueMicrotask(() => sheet.dispose());
      },
    ),
  );
  const rest = async () => {
    for (let turn = 0; turn < 8 || sheet.isBusy; turn++) await new Promise(setImmediate);
  };
  await rest();
  for (let taps = 0; end === "" && taps < 200; taps++) {
    course.push(sheet.confirmButtonText);
    void sheet.confirmPay();
    void sheet.confirmPay();
    await rest();
    if (hasJustPaid && chance(0.1)) sheet.cancel(); // to look later
  }
  for (const show of late) show();
  return { isRecharge, price, before, paid, isBought, end, course: course.join("\n") };
}

beforeEach(() => {
  Session.token = "t";
  Session.userId = "7";
});

test("on a bad day nobody pays too much, and a success is one", async () => {
  for (let seed = 1; seed <= 300; seed++) {
    const users = Container.put(UserService, new UserService());
    const { isRecharge, price, before, paid, isBought, end, course } = await pay(seed, users);
    const due = isRecharge ? price : Math.max(0, price - before);
    const day = `Day ${seed}, ${price} with ${before}:\n${course}`;
    expect(paid, day).toBeLessThanOrEqual(due);
    expect(end, day).not.toBe("");
    if (end === "success") expect(isRecharge ? paid === price : isBought, day).toBe(true);
  }
}, 60_000);
