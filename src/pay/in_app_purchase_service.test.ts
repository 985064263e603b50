import { beforeEach, expect, test, vi } from "vitest";
import { UserService } from "../account/user_service.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { accept, fakeBackend, refuse } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { type StorePurchase, StorePurchases } from "../platform/store_purchases.ts";
import { InAppPurchaseService } from "./in_app_purchase_service.ts";

const verifyPath = "/user/app-pay/ios/notify";
let isVerified: (receipt: string) => boolean;
let calls: ReturnType<typeof fakeBackend>;
const completed = vi.fn(async () => {});

beforeEach(async () => {
  const disk = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => disk.get(key) ?? null,
    setItem: (key: string, value: string) => disk.set(key, value),
  });
  await StorageService.remove("receipts");
  isVerified = () => true;
  calls = fakeBackend({
    [verifyPath]: (data) =>
      isVerified((data as { receiptDate: string }).receiptDate) ? accept() : refuse("票据无效"),
  });
  completed.mockClear();
  StorePurchases.complete.fill(completed);
  Session.token = "t";
  Session.userId = "7";
  Container.put(UserService, new UserService());
});

const asked = () => calls.filter(([path]) => path === verifyPath).map(([, data]) => data);
const stored = () => StorageService.getStringList("receipts");
const purchase = (receipt: string, more: Partial<StorePurchase> = {}): StorePurchase => ({
  status: "purchased",
  receipt,
  awaitsCompletion: true,
  ...more,
});

test("a receipt stays until it is verified, whole, by the user who has paid", async () => {
  isVerified = (receipt) => receipt === "a-b";
  openController(new InAppPurchaseService());
  StorePurchases.updates.emit([
    purchase("a-b"),
    purchase("c-d-e", { status: "restored" }),
    purchase("f", { status: "canceled" }),
    purchase("g", { status: "pending" }),
  ]);
  await vi.waitFor(() => expect(completed).toHaveBeenCalledTimes(3));
  expect(asked()).toEqual([
    { receiptDate: "a-b", orderId: "" },
    { receiptDate: "c-d-e", orderId: "" },
  ]);
  expect(stored()).toEqual(["null-c-d-e"]);

  isVerified = () => true;
  Session.userId = "8"; // somebody else signs in
  const later = openController(new InAppPurchaseService());
  await later.restoreReceipts();
  expect(stored()).toEqual(["null-c-d-e"]);
  Session.userId = "7";
  await StorageService.write("receipts", [...stored(), "null-h"]);
  isVerified = () => {
    Session.userId = "8"; // before it is the next one's turn
    return true;
  };
  await later.restoreReceipts();
  expect(stored()).toEqual(["null-h"]);
  expect(asked().at(-1)).toEqual({ receiptDate: "c-d-e", orderId: "null" });
});

test("a purchase whose receipt a full phone can't keep stays open until it is verified", async () => {
  localStorage.setItem = () => {
    throw new DOMException("", "QuotaExceededError");
  };
  const service = openController(new InAppPurchaseService());
  isVerified = () => false;
  await service.handlePurchaseUpdate(purchase("a"));
  expect(completed).not.toHaveBeenCalled();
  isVerified = () => true;
  await service.handlePurchaseUpdate(purchase("a"));
  expect(completed).toHaveBeenCalledOnce();
});

test("a start verifies what an earlier one has left, and keeps what is refused", async () => {
  await StorageService.write("receipts", ["null-a-b", "null-c"]);
  isVerified = (receipt) => receipt === "c";
  openController(new InAppPurchaseService());
  await vi.waitFor(() => expect(stored()).toEqual(["null-a-b"]));
  expect(asked().length).toBe(2);
  isVerified = () => true;
  Session.changes.emit(); // somebody has signed in
  await vi.waitFor(() => expect(stored()).toEqual([]));
});
