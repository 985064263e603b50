import { ResourceApi, type ResourceConfigItem } from "../core/config/resource_api.ts";
import { tryDecodeJsonMap } from "../core/json/json_text.ts";
import { anyAsText } from "../core/json/schema.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import { noLimit, toCents } from "./amounts.ts";
import { type PaymentType, paymentChoice, paymentTypes } from "./pay_types.ts";

/** A way to pay that the backend offers. */
export interface PayChannelConfig {
  key: string;
  type: PaymentType;
  icon: string;
  title: string;
  tip: string;
  /** The page on which it is paid, when the channel has one. */
  href: string;
  /** The most that one payment may come to, as it was written and in cents. */
  limitText: string;
  limit: number;
}

export async function fetchPayChannels(): Promise<ApiResponse<PayChannelConfig[]>> {
  const info = JSON.stringify({ pay: "1", types: paymentTypes });
  const reply = await ResourceApi.requestList("app_recharge", info);
  return ApiResponse.map(reply, (entries) => entries.flatMap(readChannel));
}

function readChannel({ button, content, href, title }: ResourceConfigItem): PayChannelConfig[] {
  const choice = paymentChoice(button);
  if (!choice) return [];
  const { tip, limit } = tryDecodeJsonMap(content) ?? {};
  const limitText = anyAsText.fromJson(limit);
  return [
    {
      ...choice,
      key: button,
      title,
      tip: typeof tip === "string" ? tip : "",
      href,
      limitText,
      limit: toCents(Number(limitText) || 0) || noLimit,
    },
  ];
}
