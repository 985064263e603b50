import {
  anyAsInt,
  bool,
  decimal,
  type Infer,
  int,
  jsonMap,
  listOf,
  optional,
  record,
  text,
  unread,
} from "../../../core/json/schema.ts";
import { notWritten, tags } from "./field_kinds.ts";

/** Something that the expert has written for the holders of a pack. */
export const PackContentItem = record({ content: text, createTime: text, isFold: bool });
export type PackContentItem = Infer<typeof PackContentItem>;

/** A gift for those who buy a pack again, for prices from `min` to `max`. */
export const PackOptionItem = record({
  content: text,
  max: optional(decimal),
  min: optional(decimal),
  name: text,
  num: anyAsInt,
  remark: text,
  type: unread(int),
});
export type PackOptionItem = Infer<typeof PackOptionItem>;

/** An expert's monthly subscription. It is sold for up to three durations, whose members end in 1, 2 and 3. */
export const ExpertPackModel = record({
  id: int,
  /** 1 and 10 have updates of their own; 2, 3 and 4 open the expert's plans for football, basketball or both. */
  type: optional(int),
  packType: unread(int),
  title: text,
  title2: text,
  tag: text,
  logo: text,
  summary: text,
  notice: text,
  channel: unread(text),
  updateTime: text,
  createTime: unread(text),
  saleCnt: unread(int),
  focusCnt: unread(int),
  uv: int,

  expertId: text,
  expertName: text,
  expertLogo: text,
  expertInfo: text,
  expertTag: text,
  tagList: tags,
  expertProfit: unread(text),
  expertProfitM: unread(text),
  /** 1 when the user follows the expert. */
  expertFocus: int,
  /** The expert's own customer service; 0 without one. */
  csServiceId: int,

  /** 1 when it can also be paid with 紫钻. */
  points: anyAsInt,
  points1: decimal,
  points2: decimal,
  points3: decimal,
  day: notWritten(int),
  day1: int,
  day2: int,
  day3: int,
  price: notWritten(decimal),
  price1: decimal,
  price2: decimal,
  price3: decimal,
  priceOld1: decimal,
  priceOld2: decimal,
  priceOld3: decimal,
  priceOutTime: text,
  tag1: text,
  tag2: text,
  tag3: text,
  /** The duration that is offered first: 1, 2 or 3. */
  defaultPrice: optional(int),

  /** Other than 0 when the user holds it, until `endTime`. */
  buy: anyAsInt,
  /** 1 when its content is open to the user. */
  open: int,
  endTime: text,
  list: listOf(PackContentItem),

  /** The offer to buy it again, until `payAgainTime`. GOLD and TIME in its texts stand for what is saved and what is left. */
  rebuy: optional(int),
  payAgainGold: int,
  payAgainMsg1: text,
  payAgainMsg2: text,
  payAgainTime: text,
  payAgainRemark: text,
  payAgainList: listOf(PackOptionItem),

  roomId: unread(int),
  payRoomId: decimal,
  payRoomTitle: unread(text),
  /** Whether the expert's activity is shown to those who have bought it. */
  kefuPop: bool,
  /** Under which conversation or room it is sold. */
  buyParams: jsonMap,
});
export type ExpertPackModel = Infer<typeof ExpertPackModel>;
