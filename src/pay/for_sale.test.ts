import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../core/navigation/app_router.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import { accept, fakeBackend, unreachable } from "../core/testing/fake_backend.ts";
import { ForSale } from "./for_sale.ts";
import { showPaySheet } from "./show_pay_sheet.tsx";

vi.mock("./show_pay_sheet.tsx", () => ({ showPaySheet: vi.fn() }));

interface Ticket {
  isMine: boolean;
}

let reply: ApiResponse<Ticket>;
let coupons: ApiResponse<unknown>;
let price: number;
const tellHeHasIt = vi.fn();

beforeEach(() => {
  Session.token = "t";
  reply = accept({ isMine: false }) as ApiResponse<Ticket>;
  price = 30;
  coupons = accept([{ id: 3, canUse: 1, gold: 5 }]);
  fakeBackend({ "/user/usr-coupon-do/canUseCouponList": () => coupons });
  tellHeHasIt.mockReset();
  vi.mocked(showPaySheet).mockReset().mockResolvedValue("cancel");
  startWithEmptyPages();
});

function sellTicket() {
  return new ForSale<Ticket>(
    {
      fetch: async () => {
        if (reply.code === 401) Session.noteRefused(Session.token);
        return reply;
      },
      isBought: ({ isMine }) => isMine,
      tellHeHasIt,
      order: () => ({ type: "plan", price, params: {} }),
      coupons: () => ({ scene: 1, otherId: "7", gold: price }),
    },
    () => {},
  );
}

const buy = (sale: ForSale<Ticket>) => sale.buy((ticket) => sale.pay(ticket));
const sheets = () => vi.mocked(showPaySheet).mock.calls.map(([offered]) => offered?.map(({ id }) => id));

test.each([
  ["a visitor", () => (Session.token = "")],
  [
    "somebody whose login turns out to have expired",
    () => (reply = ApiResponse.failed(401, "登录已过期") as ApiResponse<Ticket>),
  ],
])("%s signs in, and is sold what the backend has for him, with his coupons", async (_, begin) => {
  Session.token = "old";
  begin();
  Session.askForLogin.fill(async () => {
    Session.token = "t";
    reply = accept({ isMine: false }) as ApiResponse<Ticket>;
    return true;
  });
  vi.mocked(showPaySheet).mockResolvedValue("success");
  const sale = sellTicket();
  expect(await buy(sale)).toBe("paid");
  expect(sheets()).toEqual([[3]]);
  sale.dispose();
});

test("who has it already is told so, before the sheet and after it", async () => {
  const sale = sellTicket();
  vi.mocked(showPaySheet).mockImplementation(async () => {
    reply = accept({ isMine: true }) as ApiResponse<Ticket>; // in another window
    return "cancel";
  });
  expect(await buy(sale)).toBe("found");
  expect(await buy(sale)).toBeNull();
  expect([sheets().length, tellHeHasIt.mock.calls.length]).toEqual([1, 2]);
  sale.dispose();
});

test("an open sheet sells nothing at another price, nor what is gone or was bought meanwhile", async () => {
  const sale = sellTicket();
  const answers: unknown[] = [];
  vi.mocked(showPaySheet).mockImplementation(async (_, { checkIsOutdated }) => {
    answers.push(await checkIsOutdated!());
    price = 50;
    answers.push(await checkIsOutdated!());
    price = 30;
    reply = accept(null) as ApiResponse<Ticket>;
    answers.push(await checkIsOutdated!());
    reply = accept({ isMine: true }) as ApiResponse<Ticket>;
    answers.push(await checkIsOutdated!());
    return "cancel";
  });
  expect([await buy(sale), answers]).toEqual(["found", [false, true, true, true]]);
  sale.dispose();
});

test("who closes the sheet and taps again isn't kept waiting by the look for what he has", async () => {
  const sale = sellTicket();
  vi.mocked(showPaySheet).mockImplementationOnce(async () => {
    reply = new Promise(() => {}) as never;
    return "cancel";
  });
  void buy(sale);
  await vi.waitFor(() => expect(sheets()).toHaveLength(1));
  await new Promise(setImmediate);
  reply = accept({ isMine: false }) as ApiResponse<Ticket>;
  await Promise.all([buy(sale), buy(sale)]);
  expect(sheets()).toHaveLength(2);
  sale.dispose();
});

test.each([
  ["who goes on during the wait", () => AppRouter.open("/elsewhere")],
  ["what can't be loaded", () => (reply = unreachable as ApiResponse<Ticket>)],
])("%s opens no sheet", async (_, meanwhile) => {
  const sale = sellTicket();
  const buying = buy(sale);
  void meanwhile();
  expect(await buying).toBeNull();
  expect(sheets()).toEqual([]);
  sale.dispose();
});

test("lost coupons aren't none, nor those for another price: the user decides", async () => {
  const sale = sellTicket();
  await buy(sale);
  price = 50;
  reply = accept({ isMine: false }) as ApiResponse<Ticket>;
  coupons = unreachable;
  const buying = buy(sale);
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.pop("cancel");
  await buying;
  expect(sheets()).toEqual([[3]]);
  sale.dispose();
});
