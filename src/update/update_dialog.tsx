/*
 * Shows the dialog that offers a new version. The manager holds the state: the button starts a
 * download or an installation there, and `useView` redraws the dialog as the manager notifies. A
 * `force` above 0 takes away the barrier, the way back and the close button together, so these
 * three must keep to the same condition.
 */
import { useRoute } from "../kit/page_stack_view.tsx";
import { useBackGuard } from "../kit/use_back_guard.ts";
import { useView } from "../kit/use_controller.tsx";
import { AppInstaller } from "../platform/app_installer.ts";
import { AppImage } from "../ui/images/app_image.tsx";
import { showAppDialog } from "../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../ui/overlay/overlay.tsx";
import styles from "./update_dialog.module.css";
import type { UpdateManager } from "./update_manager.ts";
import type { VersionInfo } from "./version_api.ts";

interface UpdateDialogProps {
  updates: UpdateManager;
  /**
   * Fixed at opening: `updates.offer` may move on to a newer version during a download while this
   * text stays.
   */
  info: VersionInfo;
  /** The package was on the phone already when the dialog opened. */
  isDownloaded: boolean;
}

export const showUpdateDialog = (props: UpdateDialogProps): Promise<void> =>
  showAppDialog<void>(<UpdateDialog {...props} />, {
    barrierDismissible: props.info.force <= 0,
    standsAlone: true,
  });

/** Offers a new version. Without it nobody gets past a forced update. */
function UpdateDialog({ updates, info, isDownloaded }: UpdateDialogProps) {
  const route = useRoute();
  useView(updates);
  const isForced = info.force > 0;
  useBackGuard(() => !isForced);
  const update = () => {
    // The button isn't disabled while it shows progress, so a tap during a download has to be
    // dropped here.
    if (updates.isDownloading) return;
    void (updates.isDownloadComplete ? updates.installDownloaded() : updates.startUpdate());
  };
  return (
    <div className={styles.dialog}>
      <div className={styles.card}>
        <AppImage src="assets/images/common/alert/alert_update.png" width="100%" height={154} />
        <h2 id={useDialogTitleId()}>发现新版本</h2>
        <span className={styles.version}>V{info.latestVersion}</span>
        <p className={styles.notes}>{info.updateDesc || "修复已知问题，提升用户体验"}</p>
        <button type="button" className={styles.button} data-busy={updates.isDownloading} onClick={update}>
          {updates.isDownloading ? (
            <DownloadProgressLabel progress={updates.progress} />
          ) : updates.isDownloadComplete ? (
            "立即安装"
          ) : (
            "立即更新"
          )}
        </button>
        {AppInstaller.needsPackage && (
          <small>
            {isDownloaded ? "安装包已下载完成，安装不消耗流量" : "进入后台下载，下载完成后提示安装"}
          </small>
        )}
      </div>
      {!isForced && (
        <button type="button" aria-label="关闭" onClick={() => route.close()}>
          <AppImage src="assets/images/common/close_white.png" width={32} />
        </button>
      )}
    </div>
  );
}

/** Its dots move for as long as it shows. */
function DownloadProgressLabel({ progress }: { progress: number }) {
  const percent = (progress * 100).toFixed(2);
  // A part of 0.99996 already rounds to 100.00, and after the last byte the package is still
  // checked and written. Until that is done `isDownloading` holds and a tap does nothing.
  if (percent === "100.00") return "立即安装";
  return (
    <>
      正在下载中<span className={styles.dots}>...</span> {percent}%
    </>
  );
}
