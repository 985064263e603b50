import { Service } from "../../kit/service.ts";
import { RequestLog } from "../net/request_log.ts";
import { StorageService } from "../storage/storage_service.ts";

/** On a developer's phone every call to the backend is logged, in full. */
export class DeveloperModeService extends Service {
  override onInit(): void {
    RequestLog.logsEverything = StorageService.getBool("developer_mode_enabled");
  }
}
