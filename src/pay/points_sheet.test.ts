import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../core/navigation/app_router.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { Toasts } from "../kit/toast.ts";
import { OpenPayments } from "./open_payments.ts";
import { PurpleDiamondPayController } from "./points_sheet.tsx";

// What becomes of a lost order is waited for without the wait.
vi.mock("../kit/pause.ts", () => ({ pause: async () => {} }));

beforeEach(async () => {
  Session.token = "t";
  await StorageService.remove("openPayments");
});

/** Every order is answered by the next of `replies`. */
async function openSheet(
  ...replies: { pays: boolean; reply: typeof unreachable | Promise<typeof unreachable> }[]
) {
  const shop = { isBought: false, isReachable: true, records: [] as object[] };
  const calls = fakeBackend({
    "/activity/app-point/detailList": () => accept({ rows: shop.records }),
    "/activity/app-point/order": () => {
      const { pays, reply } = replies.shift()!;
      shop.isBought ||= pays;
      return reply;
    },
  });
  const finish = vi.fn();
  const check = async () => (shop.isReachable ? shop.isBought : null);
  const sheet = openController(new PurpleDiamondPayController({ goodId: 7, points: 30 }, check, finish));
  const orders = () => calls.filter(([path]) => path === "/activity/app-point/order");
  return { sheet, finish, orders, shop };
}

test("a refused order can be tried again", async () => {
  const { sheet, finish, orders } = await openSheet(
    { pays: false, reply: refuse("紫钻余额不足") },
    { pays: true, reply: accept() as typeof unreachable },
  );
  await sheet.confirm();
  expect(finish).not.toHaveBeenCalled();
  await sheet.confirm();
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
  expect(orders()[0]).toEqual(["/activity/app-point/order", { goodId: 7, points: 30, type: 1 }]);
});

test("an order whose reply was lost isn't made twice", async () => {
  const { sheet, finish, orders, shop } = await openSheet({ pays: true, reply: unreachable });
  shop.isReachable = false;
  await sheet.confirm();
  expect(finish).not.toHaveBeenCalled();
  shop.isReachable = true;
  await sheet.confirm();
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
  expect(orders()).toHaveLength(1);
});

const spent = { createTime: "2027-01-01 10:00:00", message: "兑换套餐", points: 30, sign: -1 };

test("an order that may have been paid isn't made again without a question, after a new start of the app either", async () => {
  const first = await openSheet({ pays: false, reply: unreachable });
  await first.sheet.confirm();
  expect([first.orders().length, first.finish.mock.calls]).toEqual([1, []]);
  Container.delete(OpenPayments);
  startWithEmptyPages();
  const { sheet, orders, shop } = await openSheet({ pays: true, reply: accept() as typeof unreachable });
  const ordering = sheet.confirm();
  await vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  AppRouter.stack.pop("cancel");
  await ordering;
  shop.records.unshift(spent);
  await sheet.confirm();
  expect([orders(), Toasts.current?.text]).toEqual([[], "您之前的支付已到账"]);
});

test("what another window has bought meanwhile isn't paid again", async () => {
  const { sheet, finish, orders, shop } = await openSheet();
  shop.isBought = true;
  await sheet.confirm();
  expect([orders(), finish.mock.calls]).toEqual([[], [["cancel"]]]); // its page says so
});

test("who is led away from the sheet hears all the same that he has paid", async () => {
  let answer = (_: typeof unreachable) => {};
  const reply = new Promise<typeof unreachable>((resolve) => {
    answer = resolve;
  });
  const { sheet, orders } = await openSheet({ pays: true, reply });
  const paying = sheet.confirm();
  await vi.waitFor(() => expect(orders()).toHaveLength(1));
  sheet.dispose();
  answer(accept() as typeof unreachable);
  await paying;
  expect(Toasts.current?.title).toBe("支付成功");
});

test("who has ordered needn't stay while nobody can look what has become of it", async () => {
  const { sheet, finish, orders } = await openSheet({ pays: true, reply: unreachable });
  const post = vi.mocked(AppNetwork.post).getMockImplementation()!;
  vi.mocked(AppNetwork.post).mockImplementation((path, options) =>
    path.endsWith("/detailList") && orders().length > 0 ? new Promise(() => {}) : post(path, options),
  );
  void sheet.confirm();
  await vi.waitFor(() => expect(orders()).toHaveLength(1));
  await new Promise((resolve) => setTimeout(resolve));
  sheet.cancel();
  expect(finish).toHaveBeenCalledExactlyOnceWith("cancel");
});

test("two taps make one order", async () => {
  const { sheet, finish, orders } = await openSheet({ pays: true, reply: accept() as typeof unreachable });
  await Promise.all([sheet.confirm(), sheet.confirm()]);
  expect([orders().length, finish.mock.calls]).toEqual([1, [["success"]]]);
});
