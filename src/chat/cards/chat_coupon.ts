import { UserService } from "../../account/user_service.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import {
  type Infer,
  int,
  optional,
  parseIntOrZero,
  record,
  type Schema,
  text,
  UnreadableJson,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse, isOutcomeOpen } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Container } from "../../kit/container.ts";
import { Single } from "../../kit/tasks.ts";
import { showToastMessage } from "../../kit/toast.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import type { KeptChat } from "../conversation/kept_chats.ts";
import { Card } from "./card.ts";
import { CardStore, storedAs } from "./card_store.ts";

/** Without it nobody could say whether the coupon is still to be had. */
const dateText: Schema<string> = {
  ...text,
  fromJson(json) {
    const date = text.fromJson(json);
    if (!tryParseDateTime(date)) throw new UnreadableJson("a date", json);
    return date;
  },
};

/** A coupon that the service gives the user. */
export const ChatCouponItem = record({
  id: int,
  /** 1 a discount, 2 takes diamonds off. */
  type: int,
  name: text,
  /** The face value, and the lowest price that it can be used for. */
  p1: text,
  p2: text,
  guide: text,
  expertAcName: text,
  /** How long it can be used once it is taken. */
  days: int,
  minutes: int,
  /** See `ChatCouponStatus`. */
  status: int,
  /** Until then it can be taken. */
  expireTime: dateText,
});
export type ChatCouponItem = Infer<typeof ChatCouponItem>;

export const ChatCouponStatus = { claimable: 0, claimed: 1, expired: 2 } as const;

const minuteMs = 60_000;
const hourMs = 60 * minuteMs;
const dayMs = 24 * hourMs;

/** What has run out counts as expired, whatever the backend said before. */
export function statusOf({ status, expireTime }: ChatCouponItem): number {
  const end = tryParseDateTime(expireTime)?.getTime() ?? 0;
  return status === ChatCouponStatus.claimable && end <= Date.now() ? ChatCouponStatus.expired : status;
}

export function statusText(coupon: ChatCouponItem): string {
  const { expireTime, minutes, days } = coupon;
  const status = statusOf(coupon);
  if (status === ChatCouponStatus.expired) return "已过期";
  if (status !== ChatCouponStatus.claimable)
    return minutes > 0 ? `领后${minutes}分钟内有效` : days > 0 ? `领后${days}天内有效` : "";
  const left = tryParseDateTime(expireTime)!.getTime() - Date.now();
  if (left >= dayMs) return `${Math.floor(left / dayMs)}天内可领`;
  if (left >= hourMs) return `${Math.floor(left / hourMs)}小时内可领`;
  return `${Math.max(1, Math.floor(left / minuteMs))}分钟内可领`;
}

const store = new CardStore("chatCoupons", ChatCouponItem);

async function fetchCoupon(id: number): Promise<ApiResponse<ChatCouponItem | null>> {
  if (id < 1) return ApiResponse.of(null); // it names nothing
  return AppNetwork.post("/user/mgr-coupon/preSendInfo", { model: optional(ChatCouponItem), data: id });
}
const pickCoupon = (id: number) =>
  AppNetwork.post("/user/usr-coupon-do/couponPick", { data: id, encrypted: false });

/** The coupon of a message. */
export class ChatCoupon extends Card<ChatCouponItem | null> {
  private readonly couponId: number;
  private readonly claiming = new Single();
  private readonly name: string;

  constructor(message: ChatMessage) {
    const name = storedAs(message);
    const couponId = parseIntOrZero(message.content);
    super(() => store.keep(name, fetchCoupon(couponId)), store.read(name));
    this.name = name;
    this.couponId = couponId;
  }

  /** The user has taken a coupon, here or on another phone. */
  static showTaken({ cards }: KeptChat, couponId: number): void {
    for (const card of cards.values())
      if (card instanceof ChatCoupon && card.couponId === couponId) void card.loaded.load();
  }

  /** True when the user has it now. */
  async claim(): Promise<boolean> {
    const { data: coupon } = this.loaded;
    if (!coupon || statusOf(coupon) !== ChatCouponStatus.claimable) return false;
    const reply = await this.claiming.run(() => pickCoupon(coupon.id));
    if (!reply) return false;
    if (!reply.success) {
      await this.loaded.load();
      const isTaken = isOutcomeOpen(reply) && this.loaded.data?.status === ChatCouponStatus.claimed;
      if (!isTaken) {
        showFailure(reply, "领取失败，请稍后再试");
        return false;
      }
    }
    showToastMessage("领取成功");
    const claimed = { ...coupon, status: ChatCouponStatus.claimed };
    this.loaded.change(() => claimed);
    store.write(this.name, claimed);
    void Container.find(UserService).refreshCouponCounts();
    return true;
  }
}
