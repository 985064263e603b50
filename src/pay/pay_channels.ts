import { isOwnHost } from "../core/environment/own_hosts.ts";
import { tryDecodeJsonMap } from "../core/json/json_text.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { showToastMessage } from "../kit/toast.ts";
import { openWebPage, type WebPageArguments } from "../pages/web_pages.ts";
import { Alipay } from "../platform/alipay.ts";
import { OtherApps } from "../platform/other_apps.ts";
import type { VendorAnswer } from "../platform/vendor_screens.ts";
import { WeChat } from "../platform/wechat.ts";
import { PaymentType, type PayResultType, paymentTypeOf } from "./pay_types.ts";

/**
 * How a payment through a channel has ended: "unknown" when the user came back and nobody said; "stayed" when he seems
 * not to have left for it; null when it could not begin. Of the last two he has been told.
 */
type ChannelResult = PayResultType | "unknown" | "stayed" | null;

type JsonMap = Record<string, unknown>;

const textOf = (value: unknown): string => (typeof value === "string" ? value : "");

const results: Record<VendorAnswer["outcome"], PayResultType> = {
  accepted: "success",
  cancelled: "cancel",
  failed: "failure",
};

export interface ChannelOrder {
  /** What was sent to order it. */
  params: Readonly<JsonMap>;
  /** The channel's own page, when it has one. */
  href: string;
}

/** Runs the channel that the backend has chosen for an order. `ticket` is its answer to the order. */
export function runPayChannel(ticket: JsonMap, { params, href }: ChannelOrder): Promise<ChannelResult> {
  switch (paymentTypeOf(ticket.type)) {
    case PaymentType.wechat:
      return wechatPay(ticket);
    case PaymentType.wechatH5:
      return openWechatH5(ticket);
    case PaymentType.alipay:
      return alipayPay(ticket);
    case PaymentType.alipayH5:
      return openAlipayH5(ticket);
    case PaymentType.alipaySxyH5:
    case PaymentType.alipayAppHuifu:
      return openAlipayQr(ticket);
    case PaymentType.h5cardChannel:
      if (href !== "") return openCardPage(href, params, ticket);
  }
  const isReadable = typeof ticket.type === "number";
  return Promise.resolve(refuse(isReadable ? "暂不支持这种支付方式，请换一种" : "支付异常: 订单信息有误"));
}

/** These take the backend's answer to the order; its member "data" holds what the channel needs. */
async function wechatPay({ data }: JsonMap): Promise<ChannelResult> {
  const order = tryDecodeJsonMap(textOf(data));
  if (!order) return refuse("订单解析失败，请稍后再试");
  const { outcome } = await WeChat.pay({
    appId: textOf(order.appid),
    partnerId: textOf(order.partnerid),
    prepayId: textOf(order.prepayid),
    packageValue: textOf(order.package) || "Sign=WXPay",
    nonceStr: textOf(order.noncestr),
    timeStamp: String(order.timestamp ?? ""),
    sign: textOf(order.sign),
  });
  return results[outcome];
}

async function alipayPay({ data }: JsonMap): Promise<ChannelResult> {
  const order = textOf(data);
  if (order === "") return refuse("支付宝订单信息错误，请稍后再试");
  const { outcome } = await Alipay.pay(order);
  return results[outcome];
}

async function openWechatH5({ data }: JsonMap): Promise<ChannelResult> {
  const address = textOf(data);
  if (address === "") return refuse("支付链接错误，请稍后再试");
  return (await WeChat.openAddress(address)) ? "unknown" : refuse("尚未安装微信");
}

async function openAlipayH5({ data }: JsonMap): Promise<ChannelResult> {
  const html = textOf(data);
  if (html === "") return refuse("支付链接错误，请稍后再试");
  return openPayPage({ url: html, htmlCode: true, title: "支付" });
}

async function openAlipayQr({ data }: JsonMap): Promise<ChannelResult> {
  const code = textOf(data);
  if (code === "") return refuse("支付链接错误，请稍后再试");
  return openPayPage({ url: `alipays://platformapi/startapp?saId=10000007&qrcode=${code}` });
}

/** The page of a bank card gets what was ordered; only a page of our own also learns who is signed in. */
function openCardPage(href: string, params: Readonly<JsonMap>, ticket: JsonMap): Promise<ChannelResult> {
  const data = tryDecodeJsonMap(textOf(ticket.data)) ?? ticket.data;
  return openPayPage({
    url: href,
    parameters: {
      payParam: { ...params, ...ticket, data },
      header: isOwnHost(href) ? { ...AppNetwork.headers } : {},
    },
  });
}

/** A page that the user leaves by himself doesn't say whether he has paid. */
async function openPayPage(page: WebPageArguments): Promise<ChannelResult> {
  const answer = await openWebPage({ ...page, isPayment: true });
  return answer === true ? "success" : answer === false ? "stayed" : "unknown";
}

function refuse(text: string): null {
  showToastMessage(text);
  return null;
}

/** Opens the app that an address of a pay page belongs to. Who hasn't left for it is told that the phone has none. */
export async function openPayScheme(address: string): Promise<boolean> {
  if (await OtherApps.open(address)) return true;
  const scheme = address.split(":")[0]!;
  const missing: Record<string, string> = { weixin: "尚未安装微信", alipays: "尚未安装支付宝" };
  showToastMessage(missing[scheme] ?? `加载失败。尚未支持 ${scheme},请联系客服`);
  return false;
}
