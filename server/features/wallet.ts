import { type Backend, Refusal } from "../backend.ts";
import { type WalletRecord, walletOf } from "../wallet.ts";
import { timeText } from "../world/days.ts";

/** What members can look up about their money. */
export function walletEndpoints(backend: Backend) {
  backend.on("/user/usr-do/gold/list", ({ page, pageSize }, caller) => {
    const records = walletOf(backend.member(caller));
    return { rows: records.slice((page - 1) * pageSize, page * pageSize).map(goldRecord) };
  });

  backend.on("/user/usr-do/gold/detailInfo", ({ goldId }, caller) => {
    const record = walletOf(backend.member(caller)).find(({ id }) => id === goldId);
    if (!record) throw new Refusal(404, "没有找到这笔订单");
    return goldRecord(record);
  });

  // Nothing can be bought with 紫钻 yet.
  backend.on("/activity/app-point/orderList", () => ({ rows: [] }));
}

const goldRecord = ({ id, time, change, after, memo, payType }: WalletRecord) => ({
  id,
  goldId: id,
  createTime: timeText(time),
  goldSign: change < 0 ? -1 : 2,
  goldChange: String(Math.abs(change)),
  goldAfter: String(after),
  memo,
  payType,
});
