/*
 * Shows the switch for personalised adverts and keeps its position in the app's storage.
 */
import { useState } from "react";
import { StorageService } from "../../core/storage/storage_service.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { SettingsCard, SettingsNote, SettingsSwitch } from "../../ui/settings/settings_card.tsx";

const key = "adSetting";

export function AdSettingsPage() {
  // Storage is read just once, when the page appears; afterwards the state leads.
  const [isOn, setOn] = useState(() => StorageService.getBool(key));
  const change = (on: boolean) => {
    setOn(on);
    // Not awaited: the switch has already moved by then.
    void StorageService.setBool(key, on);
  };
  return (
    <PlainPage title="个性化广告">
      <SettingsCard>
        <SettingsSwitch title="个性化广告" value={isOn} onChanged={change} />
      </SettingsCard>
      <SettingsNote>关闭后，广告数量不变但相关性会降低</SettingsNote>
    </PlainPage>
  );
}
