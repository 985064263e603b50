import { expect, test, vi } from "vitest";
import { openController } from "../../kit/testing/open_controller.ts";
import { RequestLog } from "../net/request_log.ts";
import { StorageService } from "../storage/storage_service.ts";
import { DebugFloatButtonService, showDebugFloatButton } from "./debug_float_button_service.ts";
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
