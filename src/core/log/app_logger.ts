import { EnvConfig } from "../environment/env_config.ts";
import { complain } from "./complain.ts";
import type { LogFiles } from "./log_files.ts";
import type { LogRecord } from "./log_record.ts";
import { logTime } from "./log_time.ts";
import { replaceToken } from "./mask_login.ts";

type LogLevel = "debug" | "info" | "warning" | "error" | "fatal";
export type LogData = Record<string, unknown>;

const keptRecords = 500;
const pendingLimit = 1_000;
const flushMs = 3_000;

/** The one logger of the app. Until the user has agreed to the privacy policy it forgets what it is told. */
class Logger {
  isEnabled = false;

  private files: Promise<LogFiles> | undefined;
  private recent: LogRecord[] = [];
  private pending: LogRecord[] = [];
  private writing: Promise<void> = Promise.resolve();

  debug(tag: string, message: string, data?: LogData): void {
    this.log("debug", tag, message, data);
  }
  info(tag: string, message: string, data?: LogData): void {
    this.log("info", tag, message, data);
  }
  warning(tag: string, message: string, data?: LogData, error?: unknown): void {
    this.log("warning", tag, message, data, error);
  }
  error(tag: string, message: string, data?: LogData, error?: unknown): void {
    this.log("error", tag, message, data, error);
  }
  fatal(tag: string, message: string, error: unknown): void {
    this.log("fatal", tag, message, undefined, error);
  }

  log(level: LogLevel, tag: string, message: string, data?: LogData, error?: unknown): void {
    if (!this.isEnabled) return;
    const record = fitToKeep({
      timestamp: logTime(new Date()),
      level,
      tag,
      message,
      data: data ?? null,
      error: error === undefined ? null : String(error),
      stackTrace: (error instanceof Error && error.stack) || null,
    });
    this.recent = [...this.recent, record].slice(-keptRecords);
    this.pending = [...this.pending, record].slice(-pendingLimit);
    if (level === "error" || level === "fatal") this.flushToFile();
  }

  /** The newest records, oldest first. */
  get records(): readonly LogRecord[] {
    return this.recent;
  }

  /** Switches the logger on. */
  startAfterConsent(): void {
    if (this.isEnabled) return;
    this.isEnabled = true;
    setInterval(() => this.flushToFile(), flushMs);
    this.info("AppLogger", "日志系统初始化完成");
    this.info("Global", "日志系统初始化完成（用户已同意隐私政策）");
    const { env, baseUrl, webBase } = EnvConfig;
    this.debug("Global", `[Env] current=AppEnv.${env} baseUrl=${baseUrl} webBase=${webBase}`);
  }

  /** Writes what isn't in the log file yet; one call after the other, so that the lines keep their order. */
  flushToFile(): Promise<void> {
    this.writing = this.writing.then(() => this.writePending());
    return this.writing;
  }

  /** The names of the log files, newest first. */
  async listLogFiles(): Promise<string[]> {
    return this.isEnabled ? (await this.openFiles()).list() : [];
  }

  /** With a limit only the last records. */
  async readLogFile(name: string, limit?: number): Promise<LogRecord[]> {
    if (!this.isEnabled) return [];
    try {
      return await (await this.openFiles()).read(name, limit);
    } catch (error) {
      complain(`从文件读取日志失败: ${error}`);
      return [];
    }
  }

  /** The file as it lies on the phone, encrypted. */
  async openLogFile(name: string): Promise<File | null> {
    return this.isEnabled ? (await this.openFiles()).find(name) : null;
  }

  async clear(): Promise<void> {
    this.recent = [];
    this.pending = [];
    if (this.isEnabled) await (await this.openFiles()).clear();
  }

  /** They load with the first records that are written: the first page comes before them. */
  private openFiles(): Promise<LogFiles> {
    this.files ??= import("./log_files.ts").then((file) => file.openLogFiles());
    this.files.catch(() => {
      this.files = undefined; // tried again with the next records
    });
    return this.files;
  }

  private async writePending(): Promise<void> {
    const records = this.pending;
    if (records.length === 0) return;
    this.pending = [];
    try {
      await (await this.openFiles()).append(records);
    } catch (error) {
      complain(`日志写入文件失败: ${error}`);
      this.pending = [...records, ...this.pending].slice(-pendingLimit);
    }
  }
}

/** The record as JSON can hold it, and without the login, whoever wrote it into a line. */
function fitToKeep(record: LogRecord): LogRecord {
  const withoutLogin = (_key: string, value: unknown) =>
    typeof value === "string" ? replaceToken(value, "***") : value;
  try {
    return JSON.parse(JSON.stringify(record, withoutLogin));
  } catch (error) {
    return fitToKeep({ ...record, data: { unreadable: String(error) } });
  }
}

export const AppLogger = new Logger();
