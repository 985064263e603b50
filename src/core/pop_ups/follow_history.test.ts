/*
 * Checks when the follow sheet and the list's proposals may come back. `order` puts the editors'
 * settings into the config store, the `record` functions store the moment of closing, and `wait`
 * moves the clock between two questions.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Container } from "../../kit/container.ts";
import { AppConfigStore } from "../config/config_store.ts";
import { ResourceConfigItem } from "../config/resource_api.ts";
import { Session } from "../session.ts";
import { StorageService } from "../storage/storage_service.ts";
import {
  mayProposeInList,
  mayShowFollowSheet,
  recordFollowSheetClosed,
  recordListProposalClosed,
} from "./follow_history.ts";

const order = (dialog: object) => {
  const content = JSON.stringify({ dialog });
  Container.find(AppConfigStore).entries = [ResourceConfigItem.create({ button: "dialog_config", content })];
};
const wait = (minutes: number) => vi.setSystemTime(Date.now() + minutes * 60_000);

beforeEach(async () => {
  // Only `Date` is faked: it stands still until `wait` moves it, while real timers go on for the
  // awaited writes.
  vi.useFakeTimers({ toFake: ["Date"] });
  await StorageService.remove("focusSheetHistory");
});

test("the sheet keeps the editors' interval, and the user's own where there is one", async () => {
  order({ pushFocus: { interval: 10, user_interval: 0 } });
  expect(mayShowFollowSheet()).toBe(true);
  // With 0 the editors' 10 minutes count: 540 seconds are too few, 600 are enough.
  await recordFollowSheetClosed(0);
  wait(9);
  expect(mayShowFollowSheet()).toBe(false);
  wait(1);
  expect(mayShowFollowSheet()).toBe(true);
  await recordFollowSheetClosed(3_600);
  wait(59);
  expect(mayShowFollowSheet()).toBe(false);
  wait(1);
  expect(mayShowFollowSheet()).toBe(true);
  // Signed in, `user_interval` is read instead, so the visitor's 3,600 seconds no longer count.
  Session.token = "token";
  expect(mayShowFollowSheet()).toBe(false); // 0 is never
});

test("the list's proposals stay away for their own interval", async () => {
  expect(mayProposeInList()).toBe(false);
  order({ listFocus: { interval: 10 } });
  expect(mayProposeInList()).toBe(true);
  await recordListProposalClosed();
  // Unlike the sheet, the list needs more than its interval: 600 > 600 is false, 660 > 600 is
  // true.
  wait(10);
  expect(mayProposeInList()).toBe(false);
  wait(1);
  expect(mayProposeInList()).toBe(true);
});
