/*
 * Shows the app's version and channel, the checks and settings for updates, the version history
 * and the agreements. The state of updates comes from the shared update manager, which the page
 * observes, so the row for updates follows what a check finds. The agreement rows are made from
 * one list, and each opens its address as a web page.
 */
import { loginAgreements, minorPolicyUrl, rechargeAgreement } from "../../../account/agreement_urls.ts";
import { Settings } from "../../../core/environment/settings.ts";
import { Container } from "../../../kit/container.ts";
import { showTopSnackbar } from "../../../kit/toast.ts";
import { useView } from "../../../kit/use_controller.tsx";
import { openWebPage } from "../../../pages/web_pages.ts";
import { AppInstaller } from "../../../platform/app_installer.ts";
import { PackageInfo } from "../../../platform/package_info.ts";
import { PlainPage } from "../../../ui/bars/plain_page.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { SettingsCard, SettingsRow, SettingsSwitch } from "../../../ui/settings/settings_card.tsx";
import { openVersionHistory } from "../../../update/open_versions.ts";
import { UpdateManager } from "../../../update/update_manager.ts";
import styles from "./about_page.module.css";

/**
 * The titles also serve as React keys, so no two entries may share one.
 */
const agreements = [
  ...loginAgreements,
  rechargeAgreement,
  { title: "未成年人隐私保护协议", url: minorPolicyUrl },
];

export function AboutPage() {
  const updates = useView(Container.find(UpdateManager));
  // `hasUpdate` decides what the row below says: with `latestVersion` 2.1.0 it reads 发现新版本2.1.0,
  // without an update it shows V and the installed version.
  const { hasUpdate, latestVersion } = updates;
  return (
    <PlainPage title="关于我们">
      <header className={styles.header}>
        <AppImage src="assets/images/common/logo_small.png" width={80} radius={18} />
        <h1>赛澜汇</h1>
        版本: {PackageInfo.version} ({Settings.channel})
      </header>
      <SettingsCard>
        {AppInstaller.needsPackage && (
          <SettingsSwitch
            title="WLAN环境自动下载新版本"
            isSmall
            value={updates.downloadsOnWlan}
            onChanged={(isOn) => switchAutoDownload(updates, isOn)}
          />
        )}
        <SettingsRow
          title="检查更新"
          hasNews={hasUpdate}
          value={hasUpdate ? `发现新版本${latestVersion}` : `V${PackageInfo.version}`}
          onTap={() => updates.checkForUpdate({ showToast: true })}
        />
        <SettingsRow title="历史版本" onTap={() => openVersionHistory()} />
        {agreements.map(({ title, url }) => (
          <SettingsRow key={title} title={title} onTap={() => openWebPage({ title, url })} />
        ))}
      </SettingsCard>
      <footer className={styles.footer}>赛澜汇</footer>
    </PlainPage>
  );
}

/**
 * In milliseconds, for the notices of both switch positions.
 */
const noticeMs = 2_000;

async function switchAutoDownload(updates: UpdateManager, isOn: boolean): Promise<void> {
  // The notice waits for the change to finish; if that rejects, neither text is shown.
  await updates.setWifiAutoDownload(isOn);
  if (isOn) showTopSnackbar("已开启", "WLAN环境下将自动下载更新", noticeMs);
  else showTopSnackbar("已关闭", "已关闭自动下载功能", noticeMs);
}
