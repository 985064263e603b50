import { Service } from "../../kit/service.ts";
import { RequestLog } from "../net/request_log.ts";
import { StorageService } from "../storage/storage_service.ts";

const enabledKey = "developer_mode_enabled";

/** On a developer's phone every call to the backend is logged, in full. */
export class DeveloperModeService extends Service {
  get isOn(): boolean {
    return RequestLog.logsEverything;
  }

  override onInit(): void {
    RequestLog.logsEverything = StorageService.getBool(enabledKey);
  }

  async setOn(isOn: boolean): Promise<void> {
    RequestLog.logsEverything = isOn;
    this.notify();
    await StorageService.setBool(enabledKey, isOn);
  }
}
