/*
 * Draws the push settings as cards of switches once they are loaded. arrangePushSettings makes the
 * cards anew from the controller's settings at each drawing, and a switch reports back through
 * controller.toggle, with one item or with the whole group.
 */
import { useController } from "../../../kit/use_controller.tsx";
import { PlainPage } from "../../../ui/bars/plain_page.tsx";
import { LoadedView } from "../../../ui/page_states/page_state_view.tsx";
import { SettingsCard, SettingsNote, SettingsSwitch } from "../../../ui/settings/settings_card.tsx";
import { isOn } from "../../account/push_settings/push_setting_models.ts";
import { arrangePushSettings, type PushSettingCard } from "./push_setting_cards.ts";
import { PushSettingController } from "./push_setting_controller.ts";
import styles from "./push_settings_page.module.css";

export function PushSettingsPage() {
  const controller = useController(PushSettingController, () => new PushSettingController());
  return (
    <PlainPage title="通知设置" scrolls={false}>
      <LoadedView of={controller.settings}>
        {(items) => (
          <div className={styles.cards}>
            {arrangePushSettings(items).map((card) => (
              <PushCard key={card.items[0]!.type} card={card} controller={controller} />
            ))}
          </div>
        )}
      </LoadedView>
    </PlainPage>
  );
}

/**
 * The switch of a group is on as soon as one of its settings is. With settings on, off, off it
 * shows on, and switching it off passes all three to toggle; switching it on again turns on all
 * three, not just the one from before.
 */
function PushCard({ card, controller }: { card: PushSettingCard; controller: PushSettingController }) {
  const { groupName, items, note } = card;
  return (
    <SettingsCard>
      {groupName && (
        <SettingsSwitch
          title={groupName}
          isHeading
          value={items.some(isOn)}
          onChanged={(on) => controller.toggle(items, on)}
        />
      )}
      {items.map((item) => (
        <SettingsSwitch
          key={item.type}
          title={item.typeName}
          value={isOn(item)}
          onChanged={(on) => controller.toggle([item], on)}
        />
      ))}
      {note && <SettingsNote>{note}</SettingsNote>}
    </SettingsCard>
  );
}
