/*
 * Switches push settings on and off, singly or by group, and tells the page when to draw again.
 * Both ways in lead to one path, which looks at the phone's permission and then saves through the
 * shared service. The settings belong to that service; the controller passes on its notifications.
 * Switching on without permission first asks the user, and saves only if it is granted.
 */
import { NotificationPermission } from "../../../account/push_settings/notification_permission.ts";
import {
  AppPushConfigType,
  type PushSettingItem,
} from "../../../account/push_settings/push_setting_models.ts";
import { PushSettingService } from "../../../account/push_settings/push_setting_service.ts";
import { Container } from "../../../kit/container.ts";
import { Controller } from "../../../kit/controller.ts";
import { disposable } from "../../../kit/disposable.ts";
import { showUnlessTold } from "../../../kit/toast.ts";
import { askUser } from "../../../ui/dialogs/ask_user.ts";
import { enumText } from "../../../ui/format/enum_text.ts";
import type { PushSettingCard } from "./push_setting_cards.ts";

export class PushSettingController extends Controller {
  private readonly service = Container.find(PushSettingService);
  readonly settings = this.service.settings;
  private readonly changes = this.single();

  /** One change at a time: meanwhile no other switch takes a tap. */
  get isSaving(): boolean {
    return this.changes.isRunning;
  }

  override onInit(): void {
    // Owned by the controller, so that the subscription ends with it.
    this.own(disposable(this.service.subscribe("", () => this.notify())));
    void this.service.loadConfigs();
  }

  toggleSingle(item: PushSettingItem, on: boolean): Promise<void> {
    // The setting is wrapped as its own only child, because `toggle` saves the children and uses
    // `item` just for the log.
    return this.toggle("single", { item, children: [item] }, on);
  }

  toggleGroup(group: PushSettingCard, on: boolean): Promise<void> {
    return this.toggle("group", group, on);
  }

  private async toggle(kind: string, { item, children }: PushSettingCard, on: boolean): Promise<void> {
    const type = enumText({ AppPushConfigType }, item.type);
    const trace = (event: string) => console.debug(`[PushSetting] ${kind} switch ${event}`);
    const save = async () => {
      const success = await this.service.updateConfigs(children, on);
      trace(`update result type=${type} success=${success} target=${on}`);
      if (!success) showUnlessTold("设置失败，请稍后重试");
    };
    // Read at each tap, since the user can change it in the system settings while the page is
    // open.
    const permission = await NotificationPermission.isEnabled();
    trace(`tap type=${type} target=${on} permission=${permission} current=${item.config}`);
    // Switching off needs no permission, and where notifications are missing there is none to ask
    // for. With a permission denied, off is thus saved directly, while on goes to the question
    // below.
    if (!on || permission || NotificationPermission.isMissing()) await this.changes.run(save);
    else {
      trace(`blocked by permission type=${type}`);
      this.notify(); // the switch waits for the answer, and keeps back no other: a browser's question may stay unanswered
      if (await askForNotificationPermission()) await save();
    }
    this.notify(); // a switch that nothing came of goes back
  }
}

async function askForNotificationPermission(): Promise<boolean> {
  const agrees = await askUser({
    title: "未获取系统通知权限",
    content: "请先在系统设置中开启通知权限后，再开启消息通知开关。",
    confirmText: "去设置",
  });
  // A no ends here with false, before the system is asked; after a yes its answer decides.
  return agrees && NotificationPermission.ensureEnabled();
}
