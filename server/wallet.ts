import { randomUUID } from "node:crypto";
import { subDays } from "date-fns";
import { type User, userPart } from "./users.ts";

export interface WalletRecord {
  id: string;
  /** Epoch milliseconds. */
  time: number;
  /** Below 0 for what was spent. */
  change: number;
  after: number;
  memo: string;
  payType: string;
}

/** The records of a user's 钻, newest first. They are bought, and spent on plans. */
export const walletOf = userPart("wallet", ({ isRegular }): WalletRecord[] => {
  const records: WalletRecord[] = [];
  if (isRegular) {
    const daysAgo = (days: number) => subDays(Date.now(), days).getTime();
    enter(records, 1000, "充值", "微信支付", daysAgo(70));
    enter(records, -188, "购买套餐", "钻支付", daysAgo(40));
    enter(records, 500, "充值", "支付宝", daysAgo(12));
    enter(records, -23.5, "购买方案", "钻支付", daysAgo(3));
  }
  return records;
});

export const diamondsOf = (user: User): number => walletOf(user)[0]?.after ?? 0;

/** Books what a user got or, below 0, spent. */
export const book = (user: User, change: number, memo: string, payType: string): void =>
  enter(walletOf(user), change, memo, payType, Date.now());

function enter(records: WalletRecord[], change: number, memo: string, payType: string, time: number): void {
  const after = (records[0]?.after ?? 0) + change;
  records.unshift({ id: randomUUID(), time, change, after, memo, payType });
}
