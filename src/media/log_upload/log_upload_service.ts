/*
 * Collects the phone's logs into one encrypted file, uploads it and reports its address as an
 * event. Users come in through a check of the list and a question, the server through a socket
 * command whose outcome is sent back; both ways meet in `upload`. That method flushes the log,
 * builds the bundle and, when the backend refuses it, plans its own repetition. The retry counts
 * are kept by source, across calls, until an upload from that source succeeds.
 */
import { AppConfigStore } from "../../core/config/config_store.ts";
import { currentUserIdSuffix, isUserInLogWhitelist } from "../../core/config/log_whitelist.ts";
import { EnvConfig } from "../../core/environment/env_config.ts";
import { Settings } from "../../core/environment/settings.ts";
import { parseIntOrZero } from "../../core/json/schema.ts";
import { AppLogger, type LogData } from "../../core/log/app_logger.ts";
import { logTime } from "../../core/log/log_time.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Single } from "../../kit/tasks.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { DeviceInfo } from "../../platform/device_info.ts";
import { PackageInfo } from "../../platform/package_info.ts";
import { WorkerOnDemand } from "../../platform/worker_on_demand.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import type { SocketFrame } from "../../socket/socket_types.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { uploadFile } from "../upload_file.ts";
import { type LogBundle, writeLogBundle } from "./log_bundle.ts";
import workerUrl from "./log_bundle_worker.ts?worker&url";

const tag = "LogUploadService";
const uploadEventId = 6;
const mostMemoryLogs = 600;
const mostFiles = 3;
const fileLogLimit = 300;
const retryMs = 5 * 60 * 1_000;
const mostRetries = 3;
/**
 * The source of uploads that the server asks for; it also keys their retry count and appears in
 * the file name.
 */
const passiveSource = "socket_passive";

const busyText = "日志上传中，请勿重复操作";

const bundler = new WorkerOnDemand(workerUrl);

/** Sends this phone's logs to the app's makers: when the user wants it, or the server. */
class LogUpload {
  /**
   * Two separate guards, so an upload by the user and one for the server don't hold each other up.
   * Retries run outside both.
   */
  private readonly manual = new Single();
  private readonly remote = new Single();
  /** How often an upload from a source has been tried again. */
  private readonly retries = new Map<string, number>();

  /** For the places where users can start it; `entry` names the place. */
  async confirmAndUpload(entry: string): Promise<void> {
    if (this.manual.isRunning) return showToastMessage(busyText);
    if (!isUserInLogWhitelist()) return showToastMessage("当前账号未开放上传日志");
    const agrees = await askUser({
      title: "上传日志",
      content: "是否上传当前设备日志？",
      confirmText: "上传",
    });
    if (agrees) await this.manualUpload(entry);
  }

  async manualUpload(entry: string): Promise<void> {
    // Checked again, since another upload may have begun while the question was open.
    if (this.manual.isRunning) return showToastMessage(busyText);
    // Taken once, before the upload, so that a retry minutes later still reports the route and
    // time of the tap.
    const trackMeta = {
      triggerType: "manual",
      manualEntry: entry,
      manualClickRoute: AppRouter.currentRoute,
      manualClickAt: logTime(new Date()),
    };
    // The error is caught inside the task, so a bundle that can't be built ends in the same
    // message as a refused upload.
    const address = await this.manual.run(() =>
      this.upload(entry, trackMeta).catch((error) => {
        AppLogger.error(tag, "上传日志异常", undefined, error);
        return "";
      }),
    );
    showToastMessage(address ? "日志上传成功" : "上传失败，请稍后重试");
  }

  /** The server has asked for the logs over the websocket, and wants to hear how it went. */
  async onRemoteTrigger(command: SocketFrame, trackMeta: LogData): Promise<void> {
    // A command that comes during another one is dropped and gets no answer.
    if (this.remote.isRunning) return AppLogger.warning(tag, "远程日志上传进行中，忽略重复触发");
    await this.remote.run(async () => {
      const requestId = trackMeta.socketRequestId;
      AppLogger.info(tag, "收到远程日志上传触发", { requestId, payload: command });
      try {
        const url = await this.upload(passiveSource, trackMeta);
        const result = { requestId, success: url !== "", url };
        await reportRemoteResult(command, url === "" ? { ...result, error: "upload_failed" } : result);
      } catch (error) {
        AppLogger.error(tag, "远程触发上传失败", undefined, error);
        // An upload that throws is answered, too, so the server doesn't wait for a result in vain.
        await reportRemoteResult(command, { requestId, success: false, url: "", error: String(error) });
      }
    });
  }

  /** The address of what was uploaded; empty when that failed, and is tried again later. */
  async upload(source: string, trackMeta: LogData): Promise<string> {
    // Records not yet written have to reach the files before `buildBundle` reads them.
    await AppLogger.flushToFile();
    const bundle = await this.buildBundle(source);
    const reply = await uploadFile(bundle, bundle.name, { showToast: false });
    if (!reply.success) {
      AppLogger.warning(tag, `上传日志失败: code=${reply.code}, msg=${reply.message}`);
      // Only a refused upload is repeated; an exception goes to the caller and plans nothing.
      this.scheduleRetry(source, trackMeta);
      return "";
    }
    // A success clears the count, so the next failure from this source has its three retries
    // again.
    this.retries.delete(source);
    const address = reply.data ?? "";
    if (address !== "") await track(address, source, trackMeta);
    return address;
  }

  /** The logs as one encrypted and compressed file. */
  async buildBundle(source: string): Promise<File> {
    // Takes the first three names as listed; a file that can't be opened comes as null and is left
    // out below.
    const files = await Promise.all(
      (await AppLogger.listLogFiles()).slice(0, mostFiles).map((name) => AppLogger.openLogFile(name)),
    );
    // The token is listed in its percent-encoded form as well, because logged addresses may hold
    // it so: "secret/token" becomes "secret%2Ftoken", which a search for the plain form would
    // miss.
    const bundle: LogBundle = {
      meta: await describePhone(source),
      memoryLogs: AppLogger.records.slice(-mostMemoryLogs),
      files: files.filter((file) => file !== null),
      fileLogLimit,
      secrets: [Session.token, encodeURIComponent(Session.token)],
    };
    // The source "share sheet/1" at 1767139200000 ms gives
    // "app_log_1767139200_share_sheet_1.slh.gz".
    const name = `app_log_${Math.floor(Date.now() / 1_000)}_${source.replace(/[^\w-]/g, "_")}.slh.gz`;
    // Where the browser has no workers, the same function runs on the main thread.
    const written = globalThis.Worker ? await bundler.ask<Blob>(bundle) : await writeLogBundle(bundle);
    return new File([written], name, { type: "application/gzip" });
  }

  /**
   * Each retry calls `upload`, which comes back here if it fails again: attempts 1, 2 and 3 are
   * planned, the fourth failure in a row is only logged. With the first upload that makes four
   * tries.
   */
  private scheduleRetry(source: string, trackMeta: LogData): void {
    const attempt = (this.retries.get(source) ?? 0) + 1;
    if (attempt > mostRetries) {
      AppLogger.warning(tag, `日志上传重试次数已达上限: source=${source}`);
      return;
    }
    this.retries.set(source, attempt);
    AppLogger.warning(tag, `日志上传将在5分钟后进行第${attempt}次重试: source=${source}`);
    // Nobody awaits this callback, so it has to catch its own errors. The timer lives in memory
    // and is gone when the page is closed.
    setTimeout(async () => {
      try {
        const address = await this.upload(source, trackMeta);
        if (address !== "") AppLogger.info(tag, `日志重试上传成功: source=${source} attempt=${attempt}`);
      } catch (error) {
        AppLogger.error(tag, "日志重试上传异常", undefined, error);
      }
    }, retryMs);
  }
}

export const LogUploadService = new LogUpload();

/**
 * A failed report is only logged: the file has arrived, and the upload still counts as successful.
 */
async function track(url: string, source: string, trackMeta: LogData): Promise<void> {
  const { success, code, message } = await AppNetwork.post("/stat/app-base/eventTrack", {
    data: { eventId: uploadEventId, info: JSON.stringify({ url, source, ...trackMeta }) },
    encrypted: false,
    showToast: false,
  });
  if (success) AppLogger.info(tag, "eventTrack上报成功", { source, eventId: uploadEventId, url, trackMeta });
  else AppLogger.warning(tag, "eventTrack上报失败", { source, code, message, url, trackMeta });
}

/** The answer goes to the app's own backend, whatever the command says. */
async function reportRemoteResult(command: SocketFrame, result: LogData): Promise<void> {
  const callbackApi = String(command.callbackApi ?? command.callbackPath ?? "");
  const ackType = parseIntOrZero(command.ackType);
  if (/^\/\w/.test(callbackApi)) {
    const reply = await AppNetwork.post(callbackApi, { data: result, encrypted: false, showToast: false });
    if (reply.success) AppLogger.info(tag, "远程上传结果已通过 callbackApi 回传", { callbackApi, result });
    else AppLogger.warning(tag, `callbackApi 回传失败: ${reply.message}`);
  } else if (callbackApi !== "") {
    AppLogger.warning(tag, `callbackApi 回传失败: ${callbackApi}`);
  } else if (ackType > 0) {
    // `data` is JSON text inside the JSON frame, so the receiver has to parse twice.
    AppSocketClient.sendOrQueue(JSON.stringify({ type: ackType, data: JSON.stringify(result) }));
    AppLogger.info(tag, "远程上传结果已通过 socket ack 回传", { ackType, result });
  }
}

/**
 * Each entry becomes a `name: value` line at the head of the bundle. Of the list of log users only
 * the length is told.
 */
async function describePhone(source: string): Promise<LogData> {
  return {
    time: logTime(new Date()),
    source,
    route: AppRouter.currentRoute,
    userId: Session.userId,
    userIdSuffix8: currentUserIdSuffix(),
    appId: Settings.appId,
    channel: Settings.channel,
    version: `${PackageInfo.version}+${PackageInfo.buildNumber}`,
    platform: "web",
    device: await DeviceInfo.userAgent(),
    networkTypes: Connectivity.kind,
    hasNetwork: Connectivity.isOnline,
    baseUrl: EnvConfig.baseUrl,
    showLogWhitelistSize: Container.find(AppConfigStore).logUsers.length,
  };
}
