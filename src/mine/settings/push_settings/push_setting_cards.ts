/*
 * Turns the flat list of settings into cards: a setting outside the groups gets a card of its own,
 * while those of a group share one under a heading made up here. Settings of unknown types are
 * left out.
 */
import {
  AppPushConfigType,
  isOn,
  type PushSettingItem,
} from "../../../account/push_settings/push_setting_models.ts";

export interface PushSettingCard {
  item: PushSettingItem;
  /** Those that `item` switches together; none when it stands for itself. */
  children: readonly PushSettingItem[];
}

const groups = [
  {
    type: AppPushConfigType.systemAll,
    typeName: "消息中心系统消息",
    typeRemark: "开启后，消息中心将收到APP活动公告提醒、优惠券发放及优惠券到期提醒",
    // The upper bound is excluded: 100 to 149 belong here and 150 to 199 to the next group, so no
    // type falls into both.
    has: ({ type }: PushSettingItem) => type >= 100 && type < 150,
  },
  {
    type: AppPushConfigType.subscribeAll,
    typeName: "消息中心订阅消息",
    typeRemark: "开启后，消息中心将收到关注专家开播情况及已购商品的变更提醒",
    has: ({ type }: PushSettingItem) => type >= 150 && type < 200,
  },
];

const groupTypes: readonly number[] = groups.map(({ type }) => type);
/**
 * The headings' own types are taken out, so that they can't also turn up as single cards.
 */
const knownTypes = Object.values(AppPushConfigType).filter((type) => !groupTypes.includes(type));

export function arrangePushSettings(items: readonly PushSettingItem[]): PushSettingCard[] {
  const known = items.filter(({ type }) => (knownTypes as readonly number[]).includes(type));
  const singles = known.filter((item) => !groups.some(({ has }) => has(item)));
  const cards: PushSettingCard[] = singles.map((item) => ({ item, children: [] }));
  for (const { has, ...group } of groups) {
    const children = known.filter(has);
    // One child that is on is enough for the heading to be on.
    const config = children.some(isOn) ? "1" : "0";
    if (children.length > 0) cards.push({ item: { ...group, config }, children });
  }
  // A heading sorts by its own type, not by those of its children.
  return cards.sort((a, b) => a.item.type - b.item.type);
}
