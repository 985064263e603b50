import { anyAsDecimal, type Infer, record, rowsOf, text, unread } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** A package of diamonds. */
export const RechargeProduct = record({
  content: unread(text),
  description: unread(text),
  gold: anyAsDecimal,
  id: text,
  /** In yuan. */
  payAmt: anyAsDecimal,
  /** Its name in the app store. */
  productId: unread(text),
  tag: text,
});
export type RechargeProduct = Infer<typeof RechargeProduct>;

export const fetchRechargeProducts = () =>
  AppNetwork.post("/user/usr-do/payItem/rsp", {
    model: rowsOf(RechargeProduct, ({ id }) => id),
    data: { platformType: "1" },
  });
