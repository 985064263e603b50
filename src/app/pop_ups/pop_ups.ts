import { UserService } from "../../account/user_service.ts";
import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { isJsonMap, parseIntOrZero } from "../../core/json/schema.ts";
import { dialogConfigOf, mayShowFollowSheet } from "../../core/pop_ups/follow_history.ts";
import { Container } from "../../kit/container.ts";
import { UpdateManager } from "../../update/update_manager.ts";

type PopUpKind = "image" | "update" | "focus" | "vip";

/** Something that the editors want the user to see. */
export interface PopUp {
  /** Under which the phone remembers when it was shown. */
  id: string;
  kind: PopUpKind;
  /** The name of the page on which it shows. */
  page: string;
  /** The lowest comes first. Those of one whole number are a group, equal ones the pages of one dialog. */
  priority: number;
  /** The seconds between two showings; with 0 it shows once. */
  duration: number;
  image: string;
  /** Of the picture, width to height. */
  ratio: number | null;
  /** Where a tap leads. */
  jump: string;
  /** Whoever follows it signs in first. */
  needsLogin: boolean;
}

/** A choice beside a pop-up, such as not to see it for some days. */
export interface SnoozeRule {
  /** In seconds. */
  duration: number;
  text: string;
}

const plain = { duration: 0, image: "", ratio: null, jump: "", needsLogin: false };

const numberOf = (value: unknown) => Number.parseFloat(String(value)) || 0;

const dayMs = 24 * 60 * 60 * 1_000;

const isOrdered = (config: Record<string, unknown>) => Object.keys(config).length > 0;

/** Everything that the configuration orders for this user, in no order. */
export function orderedPopUps(): PopUp[] {
  const config = Container.find(AppConfigStore);
  const updates = Container.find(UpdateManager);
  const images = config.entries.filter(({ button }) => button === "app-dialog").map(readImagePopUp);
  const update = dialogConfigOf("update");
  const focus = dialogConfigOf("pushFocus");
  const vip = dialogConfigOf("vip");
  const vipEntry = config.findConfig("vip_willend_dialog");

  const others: PopUp[] = [];
  if (isOrdered(update) && updates.hasUpdate)
    others.push({
      ...plain,
      id: `update_${updates.latestVersion}`, // another version is another matter
      kind: "update",
      page: "更新",
      priority: numberOf(update.weight),
      duration: parseIntOrZero(update.duration),
    });
  if (
    isOrdered(focus) &&
    Container.find(ShowRuleService).flag(ShowRuleKey.expertRecords) &&
    mayShowFollowSheet()
  )
    others.push({ ...plain, id: "focus", kind: "focus", page: "足球", priority: numberOf(focus.weight) });
  if (isOrdered(vip) && config.isVipConfigOn && vipEntry && endsSoon(vipEntry)) {
    const { interval, ratio } = configItemJsonMap(vipEntry);
    others.push({
      id: "vip",
      kind: "vip",
      page: "首页",
      priority: numberOf(vip.weight),
      duration: parseIntOrZero(interval),
      image: vipEntry.imgUrl,
      ratio: numberOf(ratio) || null,
      jump: vipEntry.href,
      needsLogin: true,
    });
  }
  return [...images, ...others];
}

/** Whether the user's membership ends within the days that the editors have set. */
function endsSoon(vipEntry: ResourceConfigItem): boolean {
  const { user } = Container.find(UserService);
  const end = user?.vip ? (tryParseDateTime(user.vipEndTime)?.getTime() ?? 0) : 0;
  const beforeDays = numberOf(configItemJsonMap(vipEntry).beforeDays);
  return end > Date.now() && end - Date.now() < beforeDays * dayMs;
}

function readImagePopUp({ id, imgUrl, href, extInfo, needLogin }: ResourceConfigItem): PopUp {
  const look = tryDecodeJsonMap(extInfo);
  if (!look) console.log("弹窗参数解析失败: ", extInfo);
  const { path, weight, duration, ratio } = look ?? {};
  return {
    id: String(id),
    kind: "image",
    page: String(path ?? ""),
    priority: numberOf(weight),
    duration: parseIntOrZero(duration),
    image: imgUrl,
    ratio: numberOf(ratio) || null,
    jump: href,
    needsLogin: needLogin > 0,
  };
}

/** The choice that goes with a priority: the editors write "1" as well as "1.0". */
export function snoozeRuleOf({ priority }: PopUp): SnoozeRule | null {
  const rule = Object.entries(dialogConfigOf("rule")).find(([weight]) => Number(weight) === priority)?.[1];
  if (!isJsonMap(rule)) return null;
  return { duration: parseIntOrZero(rule.duration), text: String(rule.text ?? "不展示此弹窗") };
}

/** What a page shows next: those of the lowest priority, as the pages of one dialog. */
export function nextGroup(popUps: readonly PopUp[], page: string, basePriority?: number): PopUp[] {
  const candidates = popUps.filter(
    (popUp) =>
      popUp.page === page && (basePriority === undefined || Math.trunc(popUp.priority) === basePriority),
  );
  const lowest = Math.min(...candidates.map(({ priority }) => priority));
  return candidates.filter(({ priority }) => priority === lowest);
}
