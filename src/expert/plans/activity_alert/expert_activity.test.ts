/*
 * Checks which activity is chosen for a plan, how large its picture becomes and whether a page may
 * open over its dialog. The first test calls `activityFor` directly; the others serve entries from
 * a fake backend.
 */
import { expect, test, vi } from "vitest";
import { ResourceConfigItem } from "../../../core/config/resource_api.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../../core/testing/fake_backend.ts";
import { Unasked } from "../../../kit/unasked.ts";
import {
  ActivityAlertViewType,
  activityFor,
  resolveExpertActivityAlert,
  showExpertActivityAlert,
} from "./expert_activity.tsx";

const entry = (button: string, extInfo = "") =>
  ResourceConfigItem.create({ button, extInfo, imgUrl: "a.png" });
const planOf = (expertId: string, id: number) => ({ expertId, id, kind: ActivityAlertViewType.plan });

test("the narrowest activity counts", () => {
  const entries = [entry("E1"), entry("E1-1", '{"ids": [7]}'), entry("E1-1-9"), entry("E2-2")];
  // Plan 9 has its own entry, 7 is listed under E1-1, and 8 falls back to E1. E2 has an entry for
  // packs only, so its plan gets none.
  const chosen = [planOf("E1", 9), planOf("E1", 7), planOf("E1", 8), planOf("E2", 1)].map(
    (plan) => activityFor(plan, entries)?.button,
  );
  expect(chosen).toEqual(["E1-1-9", "E1-1", "E1", undefined]);
});

// The ratio is width by height: 300 / 1.5 = 200 and 200 * 1.5 = 300. Empty text gives the usual
// size, while text that isn't JSON gives no activity.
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

test("a page that the user waits for opens over an activity that has come by itself, not over one that he has tapped", async () => {
  startWithEmptyPages();
  fakeBackend({ "/resource/app-do/list": () => accept([entry("E1")]) });
  const mayOpenPage = AppRouter.markPlaceForPage();
  const show = () => void showExpertActivityAlert(planOf("E1", 9));
  const seeAlert = () => vi.waitFor(() => expect(AppRouter.stack.top?.kind).toBe("dialog"));
  // The dialog opens only after the lookup, yet must still count as unasked.
  Unasked.run(show);
  await seeAlert();
  expect(mayOpenPage()).toBe(true);
  // Without this pop the next `seeAlert` would find the first dialog and pass too early.
  AppRouter.stack.pop();
  show();
  await seeAlert();
  expect(mayOpenPage()).toBe(false);
});
