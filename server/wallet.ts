import { randomUUID } from "node:crypto";
import { format } from "date-fns";

export interface WalletRecord {
  id: string;
  createTime: string;
  /** Below 0 for what was spent. */
  change: number;
  after: number;
  memo: string;
  payType: string;
}

/** A user's 钻, which are bought, and spent on plans. */
export class Wallet {
  /** Newest first. */
  readonly records: WalletRecord[] = [];

  get diamonds(): number {
    return this.records[0]?.after ?? 0;
  }

  book(change: number, memo: string, payType: string, time = new Date()): void {
    this.records.unshift({
      id: randomUUID(),
      createTime: format(time, "yyyy-MM-dd HH:mm:ss"),
      change,
      after: this.diamonds + change,
      memo,
      payType,
    });
  }
}
