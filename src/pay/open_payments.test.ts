import { expect, test } from "vitest";
import { accept, fakeBackend } from "../core/testing/fake_backend.ts";
import { isInRecords } from "./pending_payment.ts";

const payment = { amount: 3_000, buys: false, cost: 0, diamondsBefore: 5_000, isDenied: false };
const before = { goldAfter: "50", goldChange: "20", goldSign: -1 };
const older = [
  { goldAfter: "70", goldChange: "30", goldSign: 2 },
  { goldAfter: "40", goldChange: "10", goldSign: -1 },
  { goldAfter: "50", goldChange: "50", goldSign: 2 },
];

test("an older recharge of the same amount proves nothing, nor do records with a gap", async () => {
  let rows: object[] = [before, ...older];
  fakeBackend({ "/user/usr-do/gold/list": () => accept({ rows }) });
  expect(await isInRecords(payment)).toBe(false);
  rows = [{ ...before, goldSign: "out" }, ...older];
  await expect(isInRecords(payment)).rejects.toThrow("goldSign"); // to the app a reply that can't be read
  rows = [{ goldAfter: "80", goldChange: "30", goldSign: 2 }, before, ...older];
  expect(await isInRecords(payment)).toBe(true);
});
