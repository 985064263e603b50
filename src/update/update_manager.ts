import { AppConfigStore, configItemJsonMap } from "../core/config/config_store.ts";
import { stopAllLivePlayback } from "../core/live_playback.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { untilPages } from "../core/navigation/until_pages.ts";
import type { ApiResponse } from "../core/net/api_response.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { Container } from "../kit/container.ts";
import { MutableDisposable } from "../kit/disposable.ts";
import { Service } from "../kit/service.ts";
import { showToastMessage, showTopSnackbar } from "../kit/toast.ts";
import { Unasked } from "../kit/unasked.ts";
import { AppInstaller } from "../platform/app_installer.ts";
import { Connectivity } from "../platform/connectivity.ts";
import { PackageInfo } from "../platform/package_info.ts";
import { askUser } from "../ui/dialogs/ask_user.ts";
import { showLoadingWhile } from "../ui/overlay/loading_overlay.tsx";
import { PackageFault, PackageFiles } from "./package_files.ts";
import { showUpdateDialog } from "./update_dialog.tsx";
import { VersionApi, VersionInfo } from "./version_api.ts";

const infoKey = "appUpdateInfo";
const autoDownloadKey = "autoUpdateSwitch";
const installingKey = "installingVersion";
const installationFault = "安装过程中出现错误";

interface CheckOptions {
  /** Only finds out; nothing opens. */
  checkOnly?: boolean;
  /** The user has asked, and is told when there is nothing new. */
  showToast?: boolean;
}

/** Brings the app up to date: finds out, asks, downloads and installs. An update stays on offer until it runs. */
export class UpdateManager extends Service {
  /** What is newer than this app; null when nothing is known of. */
  offer: VersionInfo | null = null;
  isDownloading = false;
  /** From 0 to 1. */
  progress = 0;
  isDownloadComplete = false;

  private asking: Promise<ApiResponse<VersionInfo | null>> | undefined;
  private isDialogShowing = false;
  private downloadFault = "";
  private readonly covering = this.own(new MutableDisposable());

  get hasUpdate(): boolean {
    return this.offer !== null;
  }

  get latestVersion(): string {
    return this.offer?.latestVersion ?? "";
  }

  /** Whether new versions are downloaded unasked: the user's choice, else that of the editors. */
  get downloadsOnWlan(): boolean {
    const chosen = StorageService.read(autoDownloadKey);
    if (typeof chosen === "boolean") return chosen;
    return configItemJsonMap(Container.find(AppConfigStore).findConfig("wlan")).open === 1;
  }

  async setWifiAutoDownload(isOn: boolean): Promise<void> {
    await StorageService.setBool(autoDownloadKey, isOn);
    console.log(`WiFi 自动下载设置: ${isOn}`);
    this.notify();
  }

  /** Whoever asks while the server is being asked gets the same answer. Tells whether there was one. */
  async checkForUpdate({ checkOnly = false, showToast = false }: CheckOptions = {}): Promise<boolean> {
    const isStillHere = AppRouter.markPlace();
    if (this.asking) AppLogger.warning("UpdateManager", "正在检查更新中，跳过重复请求");
    this.asking ??= this.askServer().finally(() => {
      this.asking = undefined;
    });
    const { data: news, success } = await (showToast ? showLoadingWhile(this.asking) : this.asking);
    if (showToast && !this.offer) showToastMessage(news ? "当前已是最新版本，无需更新" : "未获取到更新信息");
    if (this.offer && !checkOnly && isStillHere()) await this.offerUpdate();
    return success;
  }

  private async askServer(): Promise<ApiResponse<VersionInfo | null>> {
    const reply = await VersionApi.fetch(PackageInfo.version);
    if (reply.data) await StorageService.writeJson(infoKey, VersionInfo.toJson(reply.data));
    const info = reply.data ?? StorageService.readModel(infoKey, VersionInfo); // the last that was heard
    this.offer = info && isOffered(info) ? info : null;
    this.isDownloadComplete = this.offer !== null && (await PackageFiles.has(this.latestVersion));
    this.notify();
    return reply;
  }

  /**
   * Asks the user, or downloads first where that was agreed; the question then comes when all is there. True when the
   * user has been asked.
   */
  async offerUpdate(): Promise<boolean> {
    if (!this.offer) return false;
    const startsUnasked =
      AppInstaller.needsPackage &&
      !this.isDownloading &&
      !this.isDownloadComplete &&
      this.offer.force <= 0 &&
      this.downloadsOnWlan &&
      Connectivity.kind === "wifi";
    if (!startsUnasked) {
      await this.showDialog();
      return true;
    }
    showToastMessage("检测到新版本，正在后台为您下载更新...", "bottom");
    void this.downloadUnasked();
    return false;
  }

  /** "立即更新": downloads what isn't here, and installs. */
  async startUpdate(): Promise<void> {
    const { offer } = this;
    if (!offer || this.isDownloading) return;
    AppLogger.info("UpdateManager", "用户选择立即更新", { latestVersion: offer.latestVersion });
    if (!Connectivity.isOnline) return showTopSnackbar("网络错误", "请检查网络连接");
    if (!AppInstaller.needsPackage) return showLoadingWhile(this.install());
    if (offer.apkUrl === "") return showTopSnackbar("错误", "下载链接不存在");
    if (!this.isDownloadComplete && Connectivity.kind === "mobile" && !(await agreesToMobileData())) return;
    const isStillHere = AppRouter.markPlace();
    if (!this.isDownloadComplete && !(await this.download(offer)))
      return showTopSnackbar("下载失败", this.downloadFault);
    if (isStillHere()) await this.install();
    else await this.offerInstallation();
  }

  /** "立即安装" */
  installDownloaded(): Promise<void> {
    return this.install();
  }

  /** To be called after a start: says whether that has brought the version that was installed. */
  async welcomeNewVersion(): Promise<void> {
    const installed = StorageService.getString(installingKey);
    if (installed === "") return;
    await StorageService.remove(installingKey);
    if (isNewer(installed, PackageInfo.version)) return showTopSnackbar("安装失败", installationFault);
    await PackageFiles.removeAll();
    showTopSnackbar("安装成功", `当前版本 V${PackageInfo.version}`);
  }

  private async downloadUnasked(): Promise<void> {
    if (!this.offer || !(await this.download(this.offer))) return;
    await this.offerInstallation();
  }

  /** Nobody is disturbed elsewhere. */
  private async offerInstallation(): Promise<void> {
    await untilPages(() => AppRouter.isMainPageFree);
    await Unasked.run(() => this.showDialog());
  }

  private async download({ apkUrl, latestVersion }: VersionInfo): Promise<boolean> {
    this.isDownloading = true;
    this.progress = 0;
    this.notify();
    try {
      await PackageFiles.download(apkUrl, latestVersion, (part) => {
        this.progress = part;
        this.notify();
      });
      this.isDownloadComplete = latestVersion === this.latestVersion;
      console.log("=== 下载完成 ===");
    } catch (error) {
      AppLogger.error("UpdateManager", "下载安装失败", { latestVersion }, error);
      this.downloadFault = error instanceof PackageFault ? error.message : "网络错误，请检查网络连接";
    }
    this.isDownloading = false;
    this.notify();
    const newer = this.offer?.latestVersion === latestVersion ? null : this.offer; // may have come out meanwhile
    return newer ? this.download(newer) : this.isDownloadComplete;
  }

  private async install(): Promise<void> {
    await StorageService.setString(installingKey, this.latestVersion);
    if (await AppInstaller.install(this.latestVersion)) return;
    await StorageService.remove(installingKey);
    showTopSnackbar("安装失败", Connectivity.isOnline ? installationFault : "请检查网络连接");
  }

  private async showDialog(): Promise<void> {
    if (this.isDialogShowing || !this.offer) return;
    this.isDialogShowing = true;
    await this.askInDialog(this.offer);
    this.isDialogShowing = false;
  }

  /** A link may open a page above a forced update: it comes back on top. */
  private async askInDialog(info: VersionInfo): Promise<void> {
    const { stack } = AppRouter;
    const asking = showUpdateDialog({ updates: this, info, isDownloaded: this.isDownloadComplete });
    const dialog = stack.top;
    if (info.force > 0) {
      stopAllLivePlayback(); // its small window would stay above
      this.covering.hold(stack.changes.on(() => stack.topPage === stack.top && dialog?.close()));
    }
    await asking;
    if (info.force > 0 && !this.isClosed) await this.askInDialog(info);
  }
}

const isOffered = ({ needUpdate, ignore, latestVersion }: VersionInfo) =>
  needUpdate >= 1 && !ignore && isNewer(latestVersion, PackageInfo.version);

/** Of a version such as "1.2.9" the first three numbers count. One that can't be read is never newer. */
export function isNewer(latest: string, current: string): boolean {
  const [newest, own] = [latest, current].map((version) => version.split(".").map(Number));
  if (latest === "" || [...newest!, ...own!].some(Number.isNaN)) return false;
  for (const part of [0, 1, 2]) {
    const difference = (newest![part] ?? 0) - (own![part] ?? 0);
    if (difference !== 0) return difference > 0;
  }
  return false;
}

const agreesToMobileData = () =>
  askUser({
    title: "网络提醒",
    content: "当前使用移动网络，下载更新可能产生流量费用，是否继续？",
    confirmText: "继续下载",
  });
