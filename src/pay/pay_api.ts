import { decimal, jsonMap } from "../core/json/schema.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import type { ApiResponse } from "../core/net/api_response.ts";
import { enumText } from "../ui/format/enum_text.ts";
import { entrySource } from "./order_source.ts";
import { type PayOrderRequest, PayOrderType, saleKinds, unifiedOrderPath } from "./pay_types.ts";

/** What the member of the staff who led to a purchase takes off its price: "freeAmt", and a "message" about it. */
export const fetchFreeAmount = (code: number, payAmt: number) =>
  AppNetwork.post("/user/app-pay/freeAmt", {
    model: jsonMap,
    data: { code, type: 1, payAmt },
    showToast: false,
  });

export const fetchFreeAmountBySaleCode = (buyType: number, saleCode: string, payAmt: number) =>
  AppNetwork.submit("/user/app-pay/freeAmtBySaleCode", {
    model: decimal,
    data: { saleCode, buyType, payAmt },
  });

/** An order that a web page has made, by its id. */
export const queryOutsideOrder = (id: string) =>
  AppNetwork.submit("/user/app-outside/query", { model: jsonMap, data: { id } });

/** An order that was refused since the user has what it is for. */
export const isBoughtBefore = ({ message }: ApiResponse<unknown>): boolean => message === "已购买";

/** What an order sends: what the page tells of the purchase, and on which way the user came to it. */
export const orderData = (params: PayOrderRequest["params"]): PayOrderRequest["params"] => ({
  ...params,
  ...entrySource(),
  toBuy: params.toBuy ?? 1,
});

/** Orders what the request is for, paid from the user's diamonds; `forceUnified` orders a payment through a channel. */
export async function createOrder(
  { type, price, payUrl = "", params }: PayOrderRequest,
  data = orderData(params),
  { forceUnified = false } = {},
): Promise<ApiResponse<unknown>> {
  const path = forceUnified ? unifiedOrderPath : (saleKinds[type].path ?? payUrl);
  const reply = await AppNetwork.post(path, { data, encrypted: false });
  AppLogger.info("PayController", "下单", {
    type: enumText({ PayOrderType }, type),
    id: params.id,
    price,
    code: reply.code,
  });
  return reply;
}
