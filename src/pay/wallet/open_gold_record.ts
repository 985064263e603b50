import { pageOpener } from "../../core/navigation/page_opener.ts";
import { GoldRecord } from "./wallet_records.ts";

/** One recharge or purchase. */
export const openGoldRecord = pageOpener("/myGoldDetailsInfo", (record) => GoldRecord.fromJson(record));
