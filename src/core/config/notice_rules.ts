import { tryDecodeJsonMap } from "../json/json_text.ts";
import { type Infer, record, text } from "../json/schema.ts";
import type { ResourceConfigItem } from "./resource_api.ts";

/** A notice beside a row of the pay sheet, and what a tap on it explains. */
export const NoticeRuleModel = record({ id: text, notice: text, toast: text });
export type NoticeRuleModel = Infer<typeof NoticeRuleModel>;

export function readNoticeRule({ button, content }: ResourceConfigItem): NoticeRuleModel {
  const rule = tryDecodeJsonMap(content) ?? {};
  return NoticeRuleModel.create({
    id: button,
    notice: typeof rule.notice === "string" ? rule.notice : "",
    toast: typeof rule.toast === "string" ? rule.toast : "",
  });
}
