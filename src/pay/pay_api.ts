import { decimal, jsonMap } from "../core/json/schema.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import type { ApiResponse } from "../core/net/api_response.ts";
import { entrySource } from "./order_source.ts";
import { orderKinds, type PayOrderRequest, unifiedOrderPath } from "./pay_types.ts";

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

/**
 * Orders what the request is for, paid from the user's diamonds; `forceUnified` orders a payment through a channel.
 * The request's own map becomes what is sent.
 */
export async function createOrder(
  request: PayOrderRequest,
  params: Record<string, unknown> = {},
  { forceUnified = false } = {},
): Promise<ApiResponse<unknown>> {
  const path = forceUnified ? unifiedOrderPath : (orderKinds[request.type].path ?? request.payUrl ?? "");
  Object.assign(request.params, params, entrySource());
  request.params.toBuy ??= 1;
  const reply = await AppNetwork.post(path, { data: request.params, encrypted: false });
  const { type, price } = request;
  AppLogger.info("PayController", "下单", { type, id: request.params.id, price, code: reply.code });
  return reply;
}
