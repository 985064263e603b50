import { expect, test, vi } from "vitest";
import { openController } from "../../kit/testing/open_controller.ts";
import { RequestLog } from "../net/request_log.ts";
import { StorageService } from "../storage/storage_service.ts";
import { DebugFloatButtonService, showDebugFloatButton } from "./debug_float_button_service.ts";
import {
  chooseDebugUrl,
  clearDebugUrlHistory,
  loadDebugUrlHistory,
  readCurrentDebugUrl,
  removeDebugUrlFromHistory,
} from "./debug_urls.ts";
import { DeveloperModeService } from "./developer_mode_service.ts";

test.each([false, true])("the developers' tools on a phone where they are switched on: %s", async (isOn) => {
  vi.useFakeTimers();
  await StorageService.setBool("developer_mode_enabled", isOn);
  await StorageService.setBool("floating_debug_button_enabled", isOn);
  const showButton = vi.fn();
  showDebugFloatButton.fill(showButton);
  openController(new DeveloperModeService());
  openController(new DebugFloatButtonService());
  vi.advanceTimersByTime(500);
  expect([RequestLog.logsEverything, showButton.mock.calls.length]).toEqual([isOn, Number(isOn)]);
  RequestLog.logsEverything = false;
});

test("the addresses that a developer has opened, newest first", async () => {
  for (let page = 0; page <= 20; page++) await chooseDebugUrl(`https://a.com/${page}`);
  await chooseDebugUrl("https://a.com/5");
  const history = loadDebugUrlHistory();
  expect([readCurrentDebugUrl(), history.length, ...history.slice(0, 2)]).toEqual([
    "https://a.com/5",
    20,
    "https://a.com/5",
    "https://a.com/20",
  ]);
  await removeDebugUrlFromHistory("https://a.com/5");
  expect(loadDebugUrlHistory()).toHaveLength(19);
  await clearDebugUrlHistory();
  expect(loadDebugUrlHistory()).toEqual([]);
});
