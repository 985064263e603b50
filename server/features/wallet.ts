import { type Backend, Refusal } from "../backend.ts";
import type { WalletRecord } from "../wallet.ts";

/** What members can look up about their money. */
export function walletEndpoints(backend: Backend) {
  backend.on("/user/usr-do/gold/list", ({ page, pageSize }, caller) => {
    const { wallet } = backend.member(caller);
    return { rows: wallet.records.slice((page - 1) * pageSize, page * pageSize).map(goldRecord) };
  });

  backend.on("/user/usr-do/gold/detailInfo", ({ goldId }, caller) => {
    const record = backend.member(caller).wallet.records.find(({ id }) => id === goldId);
    if (!record) throw new Refusal(404, "没有找到这笔订单");
    return goldRecord(record);
  });

  // Nothing can be bought with 紫钻 yet.
  backend.on("/activity/app-point/orderList", () => ({ rows: [] }));
}

const goldRecord = ({ id, createTime, change, after, memo, payType }: WalletRecord) => ({
  id,
  goldId: id,
  createTime,
  goldSign: change < 0 ? -1 : 2,
  goldChange: String(Math.abs(change)),
  goldAfter: String(after),
  memo,
  payType,
});
