/*
 * Follows the shared `PageTrailService` as pages are recorded and left. Both tests start from an
 * empty trail, fill it through `record` and read it back through `trail`, which joins a page's
 * name and its id text into one string.
 */
import { beforeEach, expect, test } from "vitest";
import { PageTrailService } from "./page_trail.ts";
import { PageType } from "./page_type.ts";

const { home, planDetail, alert, push, message, banner } = PageType;

// A new service already has the home page on its trail, and a test would otherwise begin with what
// the one before it left there.
beforeEach(() => PageTrailService.clear());

const record = (...pages: [PageType, unknown?, string?][]) => {
  for (const page of pages) PageTrailService.recordPage(...page);
};
const trail = () => PageTrailService.entries.map(({ position, ipc }) => `${position.name}${ipc}`);

test("a page is recorded once in a row", () => {
  // The ids 5 and "5" both become the text "5", so the third page adds nothing. The last one does,
  // since 6 lies between.
  record([home], [planDetail, 5], [planDetail, "5"], [planDetail, 6], [planDetail, 5]);
  expect(trail()).toEqual(["首页", "方案详情5", "方案详情6", "方案详情5"]);
});

// Only the newest entry that is no alert is compared, unless an alert itself is left. In the sixth
// row that is plan 6, so leaving plan 5 changes nothing.
test.each<{ of: [PageType, unknown?][]; leave: [PageType, unknown?]; left: string[] }>([
  { of: [[home], [alert, "0"]], leave: [alert], left: ["首页"] },
  { of: [[alert]], leave: [alert], left: [] },
  { of: [[alert, 1]], leave: [alert, 2], left: ["弹窗1"] },
  { of: [[home], [planDetail, 5], [alert]], leave: [planDetail, "5"], left: ["首页"] },
  { of: [[home], [planDetail, 5]], leave: [planDetail, 6], left: ["首页", "方案详情5"] },
  {
    of: [[home], [planDetail, 5], [banner], [planDetail, 6]],
    leave: [planDetail, 5],
    left: ["首页", "方案详情5", "轮播图", "方案详情6"],
  },
  { of: [[home], [push], [planDetail, 5]], leave: [planDetail, 5], left: ["首页"] },
  { of: [[home], [push], [message], [alert]], leave: [banner], left: ["首页"] },
  { of: [], leave: [home], left: [] },
])("leaving $leave.0.name $leave.1 gives $left", ({ of, leave, left }) => {
  record(...of);
  PageTrailService.leave(...leave);
  expect(trail()).toEqual(left);
});
