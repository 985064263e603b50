import { idText, pageOpener } from "../../core/navigation/page_opener.ts";
import { GoldRecord } from "./wallet_records.ts";

/** One recharge or purchase. A link only names it. */
export const openGoldRecord = pageOpener("/myGoldDetailsInfo", (record, isOwn) =>
  GoldRecord.fromJson(isOwn ? record : { id: idText(record.id) }),
);
