/*
 * Lets a developer choose the environment and override single addresses. Each control starts from
 * storage, keeps its value in its own state and writes every change back at once, without a save
 * button.
 */
import { useState } from "react";
import { EnvConfig, environmentKeys } from "../../core/environment/env_config.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { SettingsCard, SettingsRow, SettingsSwitch } from "../../ui/settings/settings_card.tsx";

/**
 * The names are keys of both environmentKeys and EnvConfig. "as const" keeps them as literal
 * types, so that both look-ups type-check.
 */
const addresses = [
  { name: "baseUrl", title: "接口地址" },
  { name: "socketUrl", title: "长连接地址" },
  { name: "webBase", title: "网页地址" },
  { name: "newWebBase", title: "新网页地址" },
] as const;

/** Which backend the app talks to from its next start on. Without an address of one's own that of the build counts. */
export const EnvironmentPanel = () => (
  <SettingsCard>
    <TestEnvironmentSwitch />
    {addresses.map((address) => (
      <AddressRow key={address.name} {...address} />
    ))}
  </SettingsCard>
);

function TestEnvironmentSwitch() {
  // The stored choice goes first, since EnvConfig.env may still be that of the running app. It
  // counts only while nothing is stored.
  const [env, setEnv] = useState(() => StorageService.getString(environmentKeys.env) || EnvConfig.env);
  const choose = (isTest: boolean) => {
    const chosen = isTest ? "test" : "prod";
    setEnv(chosen);
    void StorageService.setString(environmentKeys.env, chosen);
  };
  return (
    <SettingsSwitch
      title="测试环境"
      note="环境和地址在下次启动后生效"
      value={env === "test"}
      onChanged={choose}
    />
  );
}

function AddressRow({ name, title }: (typeof addresses)[number]) {
  const [address, setAddress] = useState(() => StorageService.getString(environmentKeys[name]));
  const change = (text: string) => {
    setAddress(text);
    // Only the stored text is trimmed. The field keeps what was typed, or a space would vanish
    // under the cursor.
    void StorageService.setString(environmentKeys[name], text.trim());
  };
  const input = (
    <AppTextInput
      type="url"
      aria-label={title}
      placeholder={EnvConfig[name]}
      style={{ fontSize: 14, textAlign: "right" }}
      value={address}
      onChange={change}
    />
  );
  // While the field is empty, its placeholder shows the address from EnvConfig.
  return <SettingsRow title={title} value={input} />;
}
