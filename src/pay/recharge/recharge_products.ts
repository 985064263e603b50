import { anyAsDecimal, type Infer, listOf, record, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** A package of diamonds. */
export const RechargeProduct = record({
  content: text,
  description: text,
  gold: anyAsDecimal,
  id: text,
  /** In yuan. */
  payAmt: anyAsDecimal,
  /** Its name in the app store. */
  productId: text,
  tag: text,
});
export type RechargeProduct = Infer<typeof RechargeProduct>;

export const fetchRechargeProducts = () =>
  AppNetwork.post("/user/usr-do/payItem/rsp", {
    model: listOf(RechargeProduct),
    data: { platformType: "1" },
  });
