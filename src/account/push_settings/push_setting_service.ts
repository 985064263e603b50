import { rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { Service } from "../../kit/service.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { AppPushConfigType, isOn, PushSettingItem } from "./push_setting_models.ts";

async function fetchItems() {
  const reply = await AppNetwork.post("/user/usr-do/configList", { model: rowsOf(PushSettingItem) });
  return reply.success ? { ...reply, data: withChanges(reply.data, []) } : reply;
}

const saveItems = (list: readonly PushSettingItem[]) =>
  AppNetwork.post("/user/usr-do/configUpdate", { data: { list }, encrypted: false });

const messageReminder: PushSettingItem = {
  config: "1",
  type: AppPushConfigType.appMessageOverlay,
  typeName: "应用内消息提醒",
  typeRemark: "",
};

/** The reminder of messages is on for everybody who has never been asked: the server learns of it here. */
async function fetchCompleteItems() {
  const reply = await fetchItems();
  if (!reply.success || reply.data?.some(({ type }) => type === messageReminder.type)) return reply;
  if (!(await saveItems([messageReminder])).success) return reply;
  const complete = await fetchItems();
  return complete.success ? complete : reply;
}

/** What the server may notify the user of. The settings lie on the server; the last known ones count. */
export class PushSettingService extends Service {
  readonly settings = this.own(new LoadedForUser(fetchCompleteItems, () => this.notify()));

  get allItems(): readonly PushSettingItem[] {
    return this.settings.data ?? [];
  }

  get isMessageReminderEnabled(): boolean {
    return this.allItems.some((item) => item.type === messageReminder.type && isOn(item));
  }

  loadConfigs(): Promise<void> {
    return this.settings.load();
  }

  /** Switches these on or off, on the server too; false when that didn't work and all is as before. */
  async updateConfigs(items: readonly PushSettingItem[], on: boolean): Promise<boolean> {
    if (items.length === 0) return false;
    const changed = items.map((item) => ({ ...item, config: on ? "1" : "0" }));
    const { token } = Session;
    this.show(changed);
    const { success } = await saveItems(changed);
    if (token === Session.token) this.show(success ? changed : items);
    return success;
  }

  /** For the answer to a question: switches those of these types that are otherwise. */
  async switchTypes(types: readonly AppPushConfigType[], on: boolean): Promise<void> {
    await this.loadConfigs();
    const others = this.allItems.filter(
      (item) => (types as readonly number[]).includes(item.type) && isOn(item) !== on,
    );
    await this.updateConfigs(others, on);
  }

  private show(changed: readonly PushSettingItem[]): void {
    this.settings.change((items) => withChanges(items, changed));
  }
}

/** One item of each type: the last one counts. */
const withChanges = (items: readonly PushSettingItem[], changed: readonly PushSettingItem[]) => [
  ...new Map([...items, ...changed].map((item) => [item.type, item])).values(),
];
