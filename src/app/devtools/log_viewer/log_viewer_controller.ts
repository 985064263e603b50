/*
 * Reads log records from memory or a file and narrows them down for the log viewer. A change of
 * source or file goes through refresh, which reads anew and passes the records to show; a change
 * of level, search text or tags only filters the records already held. Both paths end in filter,
 * which builds the list on show and notifies the page.
 */
import { AppLogger } from "../../../core/log/app_logger.ts";
import type { LogRecord } from "../../../core/log/log_record.ts";
import { logRecordText, shortData } from "../../../core/log/log_record_text.ts";
import { Controller } from "../../../kit/controller.ts";
import { showTopSnackbar } from "../../../kit/toast.ts";
import { LogUploadService } from "../../../media/log_upload/log_upload_service.ts";
import { shareFile } from "../../../platform/share_file.ts";
import { copyAndSaySo } from "../../../ui/copy_and_say_so.ts";
import { askUser } from "../../../ui/dialogs/ask_user.ts";

const firstRecords = 300;

/**
 * "all" is no level of a record but the filter's value for letting each one through.
 */
export const levels = ["all", "debug", "info", "warning", "error", "fatal"] as const;

export interface ShownRecord extends LogRecord {
  /** How many newer ones there are. */
  key: number;
}

/** The app's log, from the memory or from a file, with the filters of whoever reads it. */
export class LogViewerController extends Controller {
  source: "memory" | "file" = "memory";
  /** The names of the log files, newest first. */
  logFiles: readonly string[] = [];
  selectedFile: string | null = null;
  isLoading = false;
  level: string = "all";
  searchText = "";
  readonly excludedTags = new Set<string>();
  /** Newest first. */
  filtered: readonly ShownRecord[] = [];
  /** Of all records of the source. */
  tags: readonly string[] = [];

  private records: readonly ShownRecord[] = [];
  /**
   * Tells a run whether a later one has begun, so that a slow file can't replace what was chosen
   * after it.
   */
  private readonly loads = this.latest();

  override onReady(): void {
    void this.refresh();
  }

  async setSource(source: "memory" | "file"): Promise<void> {
    this.source = source;
    await this.refresh();
  }

  async loadFile(name: string): Promise<void> {
    this.selectedFile = name;
    await this.refresh();
  }

  setLevelFilter(level: string): void {
    this.level = level;
    this.filter();
  }

  setSearchText(text: string): void {
    this.searchText = text;
    this.filter();
  }

  toggleTag(tag: string): void {
    // delete returns true if the tag was there, so one line takes it out or puts it in.
    if (!this.excludedTags.delete(tag)) this.excludedTags.add(tag);
    this.filter();
  }

  get areAllTagsExcluded(): boolean {
    // every() is true for an empty list, hence the check of the length.
    return this.tags.length > 0 && this.tags.every((tag) => this.excludedTags.has(tag));
  }

  toggleAllTags(): void {
    // Has to be read before the set is cleared, since the getter looks into that set.
    const areExcluded = this.areAllTagsExcluded;
    this.excludedTags.clear();
    if (!areExcluded) for (const tag of this.tags) this.excludedTags.add(tag);
    this.filter();
  }

  async copyFiltered(): Promise<void> {
    const { filtered } = this;
    await copyAndSaySo(filtered.map(logRecordText).join("\n"), `已复制 ${filtered.length} 条日志`);
  }

  async clearLogs(): Promise<void> {
    const agrees = await askUser({
      title: "清空日志",
      content: "内存和文件中的日志都会删除。",
      confirmText: "清空",
    });
    if (!agrees) return;
    await AppLogger.clear();
    // The chosen file may be gone, so refresh picks from the new list.
    this.selectedFile = null;
    await this.refresh();
  }

  /** Through the phone's share sheet, where WeChat can be chosen. */
  async exportLogs(toWeChat = false): Promise<void> {
    if (this.filtered.length === 0) return showTopSnackbar("提示", "没有可导出的日志");
    try {
      // The target changes only this name and the text beside the file. The filters aren't passed
      // to buildBundle; they only decide above whether there is anything to export.
      const source = toWeChat ? "log_viewer_wechat_share" : "log_viewer_share";
      const text = toWeChat ? "日志文件（可在系统分享面板中选择微信）" : "日志文件";
      await shareFile(await LogUploadService.buildBundle(source), text);
    } catch (error) {
      showTopSnackbar("失败", `导出日志失败: ${error}`);
    }
  }

  /** Reading a full file takes a while: its newest records are there at once. */
  async refresh(): Promise<void> {
    this.isLoading = true;
    this.notify();
    await this.loads.run(async (isNewest) => {
      this.logFiles = await AppLogger.listLogFiles();
      // A file chosen earlier stays; otherwise the newest is taken, or null if there is none.
      if (this.source === "file") this.selectedFile ??= this.logFiles[0] ?? null;
      const { selectedFile: file } = this;
      // With no file to read, the records in memory are shown for the source "file" too.
      if (this.source === "memory" || file === null) return isNewest() && this.show(AppLogger.records);
      // Reads twice: of 1000 records, the newest 300 appear first, then undefined lifts the limit
      // and all 1000 replace them. An overtaken run shows nothing.
      for (const limit of [firstRecords, undefined]) {
        const records = await AppLogger.readLogFile(file, limit);
        if (isNewest()) this.show(records);
      }
    });
  }

  private show(records: readonly LogRecord[]): void {
    this.isLoading = false;
    // The records come oldest first, so three of them get the keys 2, 1 and 0. Counting from the
    // newest keeps a record's key the same when the older ones of a file are added.
    this.records = records.map((record, index) => ({ ...record, key: records.length - 1 - index }));
    // Taken from all records, not the filtered ones, or an excluded tag would vanish from the list
    // and couldn't be switched on again.
    this.tags = [...new Set(records.map(({ tag }) => tag))].sort();
    this.filter();
  }

  private filter(): void {
    const words = this.searchText.toLowerCase();
    const contains = (text: string) => text.toLowerCase().includes(words);
    // The filters add up: a record must pass the tags, the level and the search. The search
    // ignores case and looks at the message, the tag and the short form of the data. reverse()
    // turns the new array that filter() returns, so this.records keeps its order.
    this.filtered = this.records
      .filter(
        ({ level, tag, message, data }) =>
          !this.excludedTags.has(tag) &&
          (this.level === "all" || level === this.level) &&
          (words === "" ||
            contains(message) ||
            contains(tag) ||
            (data !== null && contains(shortData(data)))),
      )
      .reverse();
    this.notify();
  }
}

/** "app_20250301_201500_123.slh" as "2025-03-01 20:15:00". */
export const logFileLabel = (name: string): string =>
  name
    .replace("app_", "")
    .replace(/\.(slh|log)$/, "")
    .replace(/(\d{4})(\d{2})(\d{2})_(\d{2})(\d{2})(\d{2})_\d{3}/, "$1-$2-$3 $4:$5:$6");
