import { afterEach, expect, test } from "vitest";
import { AppConfigStore } from "../core/config/config_store.ts";
import { ResourceConfigItem } from "../core/config/resource_api.ts";
import { PageTrailService } from "../core/navigation/page_trail.ts";
import { PageType } from "../core/navigation/page_type.ts";
import { Container } from "../kit/container.ts";
import { entrySource } from "./order_source.ts";

type Entry = Parameters<typeof PageTrailService.recordPage>;

const { home, expertHome, planDetail, custom } = PageType;

afterEach(() => PageTrailService.clear());

test.each<[entries: Entry[], count: unknown, type: string | undefined, info?: string]>([
  [[], 20, undefined],
  [[[home]], 20, "首页", "首页"],
  [[[home], [expertHome, 12], [planDetail, 345]], 20, "首页", "专家主页_12,方案详情_345"],
  [[[home], [expertHome, 12], [planDetail, 345]], 2, "首页", "方案详情_345"],
  [[[home], [expertHome, 12], [planDetail, 345]], 1, "首页", "方案详情_345"],
  [[[home], [expertHome, 12], [planDetail, 345]], "2", "首页", "专家主页_12,方案详情_345"],
  [
    [
      [custom, "null", "活动"],
      [custom, 7, "模型"],
    ],
    2.5,
    "活动",
    "模型_7",
  ],
  [[[custom, null, "活动"]], 0, "活动", "活动"],
])("the way %j, of which %j pages count, is told as %s: %s", (entries, count, sourceType, sourceInfo) => {
  const config = Container.put(AppConfigStore, new AppConfigStore());
  config.entries = [
    ResourceConfigItem.create({ button: "order_source", content: JSON.stringify({ count }) }),
  ];
  PageTrailService.clear();
  for (const entry of entries) PageTrailService.recordPage(...entry);
  expect(entrySource()).toEqual(sourceType === undefined ? null : { sourceType, sourceInfo });
});
