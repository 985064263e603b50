/*
 * Shows the app's log records and offers ways to narrow, copy, upload, clear and export them. One
 * `LogViewerController`, obtained by the page, holds the filters and the resulting `filtered`
 * list; the strip of actions and the filter section get that same instance and only call its
 * methods, keeping no state of their own. The page then draws what the controller holds: a loading
 * view, an empty view or the rows. A tap on a row opens the whole record in a dialog.
 */
import { useState } from "react";
import { isUserInLogWhitelist } from "../../../core/config/log_whitelist.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { LogUploadService } from "../../../media/log_upload/log_upload_service.ts";
import { PlainPage } from "../../../ui/bars/plain_page.tsx";
import { AppTextInput } from "../../../ui/inputs/app_text_input.tsx";
import { ListRows } from "../../../ui/lists/list_rows.tsx";
import { ScrollArea } from "../../../ui/lists/scroll_area.tsx";
import { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import { showAppGeneralDialog } from "../../../ui/overlay/app_overlays.tsx";
import { LoadingStateView, PageEmptyView } from "../../../ui/page_states/state_views.tsx";
import { LevelLabel } from "./level_label.tsx";
import { LogFilePicker } from "./log_file_picker.tsx";
import { LogRecordDetail } from "./log_record_detail.tsx";
import { LogViewerController, levels, logFileLabel, type ShownRecord } from "./log_viewer_controller.ts";
import styles from "./log_viewer_page.module.css";

export function LogViewerPage() {
  const viewer = useController(LogViewerController, () => new LogViewerController());
  // Made once and kept in state, so that the list and the two buttons below it steer the same
  // controller across renders. A new one at each render would leave the buttons without the list's
  // position.
  const [scroll] = useState(() => new ScrollController());
  // `isLoading` is asked before the length: during a load the list may still be empty, and "暂无日志"
  // would then be shown too early. The button to the end aims at the key of the last filtered
  // record, not at its index, and falls back to 0 when nothing passes the filters.
  const { isLoading, filtered } = viewer;
  return (
    <PlainPage title="日志查看器" scrolls={false}>
      <Actions viewer={viewer} />
      <Filters viewer={viewer} />
      {isLoading ? (
        <LoadingStateView />
      ) : filtered.length === 0 ? (
        <PageEmptyView text="暂无日志" />
      ) : (
        <ScrollArea controller={scroll}>
          <ListRows items={filtered} rowKey={({ key }) => key}>
            {(record) => <RecordCard record={record} />}
          </ListRows>
        </ScrollArea>
      )}
      <div className={styles.ends}>
        <button type="button" aria-label="回到顶部" onClick={() => scroll.toTop()}>
          ↑
        </button>
        <button type="button" aria-label="到底部" onClick={() => scroll.toRow(filtered.at(-1)?.key ?? 0)}>
          ↓
        </button>
      </div>
    </PlainPage>
  );
}

/**
 * The upload button is there only while `isUserInLogWhitelist()` holds, which is asked anew at
 * each render of the strip. Two buttons share `exportLogs`: with `true` it is the share, without
 * an argument the plain export.
 */
const Actions = ({ viewer }: { viewer: LogViewerController }) => (
  <div className={styles.strip}>
    <button type="button" onClick={() => viewer.refresh()}>
      刷新
    </button>
    <button type="button" onClick={() => viewer.copyFiltered()}>
      复制筛选结果
    </button>
    {isUserInLogWhitelist() && (
      <button type="button" onClick={() => LogUploadService.confirmAndUpload("log_viewer")}>
        上传日志
      </button>
    )}
    <button type="button" onClick={() => viewer.clearLogs()}>
      清空日志
    </button>
    <button type="button" onClick={() => viewer.exportLogs(true)}>
      分享到微信
    </button>
    <button type="button" onClick={() => viewer.exportLogs()}>
      导出日志
    </button>
  </div>
);

/**
 * `as const` keeps each `source` a literal, "memory" or "file", instead of a plain string, so the
 * compiler can check the value that goes to `setSource`. The chips stand in this order.
 */
const sources = [
  { source: "memory", title: "内存日志" },
  { source: "file", title: "文件日志" },
] as const;

/**
 * The controller keeps the excluded tags, not the chosen ones, so a chip is pressed when its tag
 * is missing from that set: with tags a and b and only b excluded, a is pressed and b isn't. A tag
 * that turns up later therefore counts as chosen until somebody excludes it.
 */
function Filters({ viewer }: { viewer: LogViewerController }) {
  // The chips below rename their own `source` to `value`, because this outer one is what they are
  // compared with.
  const { source, selectedFile, tags, excludedTags } = viewer;
  // The picker gets this same controller, so both work on one selection. It can be reached only
  // while the source is "file"; until a file is selected, the button says so.
  const chooseFile = () =>
    showAppGeneralDialog(<LogFilePicker viewer={viewer} />, { background: "var(--surface)" });
  return (
    <section className={styles.filters}>
      <div className={styles.row}>
        {sources.map(({ source: value, title }) => (
          <button
            key={value}
            type="button"
            className={styles.chip}
            aria-pressed={source === value}
            onClick={() => viewer.setSource(value)}
          >
            {title}
          </button>
        ))}
        {source === "file" && (
          <button type="button" className={styles.file} onClick={chooseFile}>
            {selectedFile === null ? "未选择文件" : logFileLabel(selectedFile)}
            <strong>选择文件</strong>
          </button>
        )}
      </div>
      <div className={styles.row}>
        <AppTextInput
          type="search"
          placeholder="搜索日志..."
          value={viewer.searchText}
          onChange={(text) => viewer.setSearchText(text)}
        />
        <select
          aria-label="级别"
          value={viewer.level}
          onChange={({ target }) => viewer.setLevelFilter(target.value)}
        >
          {levels.map((level) => (
            <option key={level} value={level}>
              {level === "all" ? "全部级别" : level}
            </option>
          ))}
        </select>
      </div>
      <small>共 {viewer.filtered.length} 条日志</small>
      {tags.length > 0 && (
        <div className={styles.strip}>
          <button type="button" onClick={() => viewer.toggleAllTags()}>
            {viewer.areAllTagsExcluded ? "全选" : "全不选"}
          </button>
          {tags.map((tag) => (
            <button
              key={tag}
              type="button"
              className={styles.chip}
              aria-pressed={!excludedTags.has(tag)}
              onClick={() => viewer.toggleTag(tag)}
            >
              {tag}
            </button>
          ))}
        </div>
      )}
    </section>
  );
}

function RecordCard({ record }: { record: ShownRecord }) {
  // The time is cut out by position: "2025-03-01T12:34:56.789" gives "12:34:56". This needs a
  // ten-character date and one separator in front, and converts no time zone. The hint about
  // shortened data appears only when `truncated` is exactly `true`, so a record without data has
  // none.
  const { level, tag, timestamp, message, data, error } = record;
  // Hands over the whole record, since the card leaves out most of its `data`.
  const showDetail = () =>
    showAppGeneralDialog(<LogRecordDetail record={record} />, { background: "var(--surface)" });
  return (
    <button type="button" className={styles.card} onClick={showDetail}>
      <span className={styles.head}>
        <LevelLabel level={level} />
        <span className={styles.tag}>{tag}</span>
        <time>{timestamp.slice(11, 19)}</time>
      </span>
      <span className={styles.message}>{message}</span>
      {data?.truncated === true && <small>返回数据较长，已缩略显示，点击查看完整内容</small>}
      {error && <span className={styles.error}>Error: {error}</span>}
    </button>
  );
}
