/*
 * Passes the settings of the shared PushSettingService on to a page and carries out its switches.
 * Opening subscribes to the service, so a change there redraws the page, and then starts the
 * loading. Turning something on first needs the phone's notification permission; turning it off
 * goes straight to the update.
 */
import { Container } from "../../../kit/container.ts";
import { Controller } from "../../../kit/controller.ts";
import { disposable } from "../../../kit/disposable.ts";
import { showToastMessage } from "../../../kit/toast.ts";
import { showAlertDialog } from "../../../ui/dialogs/app_dialog.tsx";
import { NotificationPermission } from "../../account/push_settings/notification_permission.ts";
import type { PushSettingItem } from "../../account/push_settings/push_setting_models.ts";
import { PushSettingService } from "../../account/push_settings/push_setting_service.ts";

export class PushSettingController extends Controller {
  private readonly service = Container.find(PushSettingService);
  readonly settings = this.service.settings;
  private readonly changes = this.single();

  override onInit(): void {
    this.own(disposable(this.service.subscribe("", () => this.notify())));
    void this.service.loadConfigs();
  }

  /** Switches one setting, or those of a group. */
  async toggle(items: readonly PushSettingItem[], on: boolean): Promise<void> {
    await this.changes.run(async () => {
      if (on && !(await NotificationPermission.isEnabled())) {
        this.notify(); // the switch waits for the answer
        if (!(await askForNotificationPermission())) return;
      }
      if (!(await this.service.updateConfigs(items, on))) showToastMessage("设置失败，请稍后重试");
    });
    this.notify(); // a switch that nothing came of goes back
  }
}

async function askForNotificationPermission(): Promise<boolean> {
  const answer = await showAlertDialog({
    title: "未获取系统通知权限",
    content: "请先在系统设置中开启通知权限后，再开启消息通知开关。",
    confirmText: "去设置",
  });
  // Any answer but the confirming one counts as a refusal, and toggle then sends no update and
  // shows no error.
  return answer === "confirm" && NotificationPermission.ensureEnabled();
}
