/*
 * Shows the push settings as cards of switches and passes each tap to the controller. The cards
 * are arranged anew from the loaded settings whenever the page draws, so it keeps no switch
 * positions itself. While a change is being saved, the disabled fieldset blocks all the controls
 * inside it. Where notifications are missing a hint appears, but the switches stay usable.
 */
import { NotificationPermission } from "../../../account/push_settings/notification_permission.ts";
import { isOn } from "../../../account/push_settings/push_setting_models.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { PlainPage } from "../../../ui/bars/plain_page.tsx";
import { LoadedView } from "../../../ui/page_states/loaded_view.tsx";
import { SettingsCard, SettingsNote, SettingsSwitch } from "../../../ui/settings/settings_card.tsx";
import { arrangePushSettings, type PushSettingCard } from "./push_setting_cards.ts";
import { PushSettingController } from "./push_setting_controller.ts";
import styles from "./push_settings_page.module.css";

export function PushSettingsPage() {
  const controller = useController(PushSettingController, () => new PushSettingController());
  return (
    <PlainPage title="通知设置" scrolls={false}>
      <LoadedView of={controller.settings}>
        {(items) => (
          <fieldset className={styles.cards} disabled={controller.isSaving}>
            {NotificationPermission.isMissing() && (
              <p className={styles.hint}>
                要收到通知，请先在浏览器的分享菜单中选择“添加到主屏幕”，再从主屏幕打开赛澜汇。
              </p>
            )}
            {arrangePushSettings(items).map((card) => (
              <PushCard key={card.item.type} card={card} controller={controller} />
            ))}
          </fieldset>
        )}
      </LoadedView>
    </PlainPage>
  );
}

/**
 * With children, the first switch is a heading that changes all of them, and each child can still
 * be changed alone. It has to go through `toggleGroup`: `toggleSingle` would send the heading's
 * made-up type instead of the children. With 150 and 151 on, switching off 151 leaves the heading
 * on; it goes off with the last child.
 */
function PushCard({ card, controller }: { card: PushSettingCard; controller: PushSettingController }) {
  const { item, children } = card;
  return (
    <SettingsCard>
      <SettingsSwitch
        title={item.typeName}
        isHeading={children.length > 0}
        value={isOn(item)}
        onChanged={(on) =>
          children.length > 0 ? controller.toggleGroup(card, on) : controller.toggleSingle(item, on)
        }
      />
      {children.map((child) => (
        <SettingsSwitch
          key={child.type}
          title={child.typeName}
          value={isOn(child)}
          onChanged={(on) => controller.toggleSingle(child, on)}
        />
      ))}
      {item.typeRemark && <SettingsNote>{item.typeRemark}</SettingsNote>}
    </SettingsCard>
  );
}
