import {
  anyAsInt,
  anyAsText,
  type Infer,
  int,
  record,
  rowsOf,
  text,
  unread,
  withDefault,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** What the app tells a user, such as that a pack has been updated. */
export const UserMessageModel = record({
  id: int,
  content: unread(text),
  createTime: text,
  /** The address of a picture, shown for kinds that have no icon of their own. */
  logo: text,
  name: text,
  /** Where it leads, as a jump; else that follows from `type2` and `relateData`. */
  path: text,
  /** 0 as long as it hasn't been read. */
  read: withDefault(int, 1),
  /** The id of the plan, pack, plan sheet or room that it is about. */
  relateData: anyAsText,
  title1: text,
  title2: text,
  /** The category: see `UserMessageType`. */
  type1: unread(int),
  /** See `UserMessageContentType`. */
  type2: int,
});
export type UserMessageModel = Infer<typeof UserMessageModel>;

/** What the websocket tells of a new one. */
export const UserMessageFrame = record({
  id: anyAsInt,
  type1: int,
  type2: anyAsInt,
  title1: text,
  title2: text,
  /** Of a live room that has begun: its host and its id. */
  userId: anyAsText,
  relateData: anyAsText,
});
export type UserMessageFrame = Infer<typeof UserMessageFrame>;

export const isUnread = ({ read }: UserMessageModel): boolean => read === 0;

export const UserMessageType = { system: 1, subscribe: 2 } as const;
export type UserMessageType = (typeof UserMessageType)[keyof typeof UserMessageType];

interface Category {
  title: string;
  icon: string;
}

const categories = new Map<number, Category>([
  [UserMessageType.system, { title: "系统通知", icon: "assets/images/chat/chat_system.png" }],
  [UserMessageType.subscribe, { title: "订阅通知", icon: "assets/images/chat/chat_subscribe.png" }],
]);

/** A category that only a newer server knows has neither title nor icon. */
export const categoryOf = (type1: number): Category => categories.get(type1) ?? { title: "", icon: "" };

export const UserMessageContentType = {
  announcement: 101,
  activity: 102,
  newUser: 103,
  renewal: 104,
  coupon: 105,
  packExpired: 201,
  packUpdate: 202,
  jihuadanUpdate: 203,
  vipExpired: 204,
  planUpdate: 205,
  toolUpdate: 206,
  toolExpired: 207,
  liveStart: 208,
  planReupdate: 209,
  subscribeLiveStart: 211,
} as const;
export type UserMessageContentType = (typeof UserMessageContentType)[keyof typeof UserMessageContentType];

export const UserMessageApi = {
  /** Those of a category that are older than `maxId`; the newest for 0. */
  fetchPage: (maxId: number, type1: number) =>
    AppNetwork.post("/info/app-user-msg/list", {
      model: rowsOf(UserMessageModel),
      data: { maxId, type1 },
      encrypted: false,
    }),

  markRead: (id: number) => AppNetwork.post("/info/app-user-msg/read", { data: { id }, encrypted: false }),

  /** Every message; with a category, those of it. */
  markAllRead: (type?: number) =>
    AppNetwork.submit("/info/app-user-msg/read", { data: { id: 0, type }, encrypted: false }),
};
