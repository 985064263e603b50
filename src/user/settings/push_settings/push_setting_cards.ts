/*
 * Sorts a flat list of push settings into cards: single ones first, by ascending type, then the
 * groups in the order of their table. Settings of a type missing from AppPushConfigType are
 * dropped, and a group without settings gives no card, so a card has at least one item.
 */
import { AppPushConfigType, type PushSettingItem } from "../../account/push_settings/push_setting_models.ts";

/** A setting by itself, or several under one switch. */
export interface PushSettingCard {
  /** Of the switch for all. */
  groupName?: string;
  note: string;
  items: readonly PushSettingItem[];
}

const groups = [
  {
    groupName: "消息中心系统消息",
    note: "开启后，消息中心将收到APP活动公告提醒、优惠券发放及优惠券到期提醒",
    has: (type: number) => type >= 100 && type < 150,
  },
  {
    groupName: "消息中心订阅消息",
    note: "开启后，消息中心将收到关注专家开播情况及已购商品的变更提醒",
    has: (type: number) => type >= 150 && type < 200,
  },
];

const knownTypes: readonly number[] = Object.values(AppPushConfigType);

export function arrangePushSettings(items: readonly PushSettingItem[]): PushSettingCard[] {
  const known = items.filter(({ type }) => knownTypes.includes(type));
  const singles = known.filter(({ type }) => !groups.some(({ has }) => has(type)));
  // The sort changes only the array that filter has made, not the caller's list.
  return [
    ...singles.sort((a, b) => a.type - b.type).map((item) => ({ note: item.typeRemark, items: [item] })),
    ...groups
      .map(({ has, ...group }) => ({ ...group, items: known.filter(({ type }) => has(type)) }))
      .filter((group) => group.items.length > 0),
  ];
}
