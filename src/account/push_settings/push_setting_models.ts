import { type Infer, int, record, text } from "../../core/json/schema.ts";

/** What the server may notify the user of. */
export const AppPushConfigType = {
  notification: 1,
  nightPush: 2,
  /** Cards of new messages while the app is open. */
  appMessageOverlay: 4001,
  systemActivity: 100,
  systemCounponEnd: 101,
  systemCouponRebuy: 102,
  subscribePackUpdate: 150,
  subscribeJihuadanUpdate: 151,
  subscribePlanUpdate: 152,
  subscribeLiveRoomStart: 153,
  subscribeVipEnd: 154,
  subscribeToolEnd: 155,
  subscribePackEnd: 156,
  subscribePlanReUpdate: 157,
  /** The switches of the app itself for all from 100 and for all from 150. */
  systemAll: 5000,
  subscribeAll: 5001,
} as const;
export type AppPushConfigType = (typeof AppPushConfigType)[keyof typeof AppPushConfigType];

export const PushSettingItem = record({
  /** "1" when it is on. */
  config: text,
  /** An `AppPushConfigType`, or what only a newer app knows. */
  type: int,
  typeName: text,
  typeRemark: text,
});
export type PushSettingItem = Infer<typeof PushSettingItem>;

export const isOn = ({ config }: PushSettingItem) => config === "1";
