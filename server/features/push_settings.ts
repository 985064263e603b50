/*
 * Keeps the notification settings of members and of phones without a login, and lets the app read
 * and change them. Both endpoints find their list through settingsOf, so a change shows up in the
 * next reading.
 */
import type { Backend, Caller } from "../backend.ts";
import { userPart } from "../users.ts";
import { remember } from "../world/remember.ts";

interface Setting {
  config: string;
  type: number;
  typeName: string;
  typeRemark: string;
}

const setting = (type: number, typeName: string, { config = "1", typeRemark = "" } = {}): Setting => ({
  config,
  type,
  typeName,
  typeRemark,
});

/** The app itself adds the reminder of messages. */
const firstSettings = () => [
  setting(1, "接收推送通知"),
  setting(2, "夜间免打扰", { config: "0", typeRemark: "开启后，23:00至次日8:00不再推送通知" }),
  setting(100, "活动公告"),
  setting(101, "优惠券到期"),
  setting(102, "优惠券发放"),
  setting(150, "套餐更新"),
  setting(151, "计划单更新"),
  setting(152, "专家发布方案"),
  setting(153, "专家开播"),
  setting(154, "会员到期"),
  setting(155, "工具到期"),
  setting(156, "套餐到期"),
  setting(157, "方案修改"),
];

/**
 * firstSettings is called anew for each list, because updates change the entries in place and
 * shared ones would affect everybody.
 */
const pushSettingsOf = userPart("push_settings", () => ({ list: firstSettings() }));

/** What the user wants to be notified of; a visitor's settings belong to the phone. */
export function pushSettings(backend: Backend) {
  // Held in memory, so these lists last as long as this process.
  const ofPhones = new Map<string, { list: Setting[] }>();
  const settingsOf = (caller: Caller) => {
    if (caller.userId !== null) return pushSettingsOf(backend.member(caller));
    // The first request of a phone creates its list, later ones find it by the slhid header.
    return remember(ofPhones, caller.headers.slhid ?? "", () => ({ list: firstSettings() }));
  };

  backend.on("/user/usr-do/configList", (_, caller) => settingsOf(caller).list);

  backend.on("/user/usr-do/configUpdate", ({ list }: { list: Setting[] }, caller) => {
    const settings = settingsOf(caller);
    for (const { type, config, typeName, typeRemark } of list) {
      const known = settings.list.find((other) => other.type === type);
      // A known type takes over just the config and keeps its name and remark. An unknown type is
      // added in full.
      if (known) known.config = config;
      else settings.list.push({ type, config, typeName, typeRemark });
    }
  });
}
