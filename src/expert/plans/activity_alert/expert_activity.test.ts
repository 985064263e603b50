import { expect, test } from "vitest";
import { ResourceConfigItem } from "../../../core/config/resource_api.ts";
import { accept, fakeBackend } from "../../../core/testing/fake_backend.ts";
import { ActivityAlertViewType, activityFor, resolveExpertActivityAlert } from "./expert_activity.tsx";

const entry = (button: string, extInfo = "") =>
  ResourceConfigItem.create({ button, extInfo, imgUrl: "a.png" });
const planOf = (expertId: string, id: number) => ({ expertId, id, kind: ActivityAlertViewType.plan });

test("the narrowest activity counts", () => {
  const entries = [entry("E1"), entry("E1-1", '{"ids": [7]}'), entry("E1-1-9"), entry("E2-2")];
  const chosen = [planOf("E1", 9), planOf("E1", 7), planOf("E1", 8), planOf("E2", 1)].map(
    (plan) => activityFor(plan, entries)?.button,
  );
  expect(chosen).toEqual(["E1-1-9", "E1-1", "E1", undefined]);
});

test.each([
  ['{"width": 300, "wh_ratio": 1.5}', { width: 300, height: 200 }],
  ['{"height": 200, "wh_ratio": 1.5}', { width: 300, height: 200 }],
  ["", { width: 281.25, height: 301.3392857142857 }],
  ["no size", null],
])("its picture with %j has the size %j", async (extInfo, size) => {
  fakeBackend({ "/resource/app-do/list": () => accept([entry("E1", extInfo)]) });
  const alert = await resolveExpertActivityAlert(planOf("E1", 9));
  expect(alert).toEqual(size && { imgUrl: "a.png", href: "", ...size });
});
