/*
 * Shows one log record in a sheet, part by part, and copies it as text. The parts are pairs of
 * heading and text, and a pair without text is left out when they are drawn.
 */
import type { LogRecord } from "../../../core/log/log_record.ts";
import { logRecordText, longTexts, shortData } from "../../../core/log/log_record_text.ts";
import { useRoute } from "../../../kit/page_stack_view.tsx";
import { showTopSnackbar } from "../../../kit/toast.ts";
import { copyText } from "../../../platform/clipboard.ts";
import { useDialogTitleId } from "../../../ui/overlay/overlay.tsx";
import { LevelLabel } from "./level_label.tsx";
import styles from "./log_sheets.module.css";

export function LogRecordDetail({ record }: { record: LogRecord }) {
  const { level, tag, timestamp, message, data, error, stackTrace } = record;
  const { close } = useRoute();
  const copy = async () => {
    // Copies the text that logRecordText makes of the whole record, not the parts as they are
    // drawn below.
    const isCopied = await copyText(logRecordText(record));
    // The sheet closes whether or not the copying worked; the snackbar then tells which.
    close();
    if (isCopied) showTopSnackbar("成功", "已复制到剪贴板");
    else showTopSnackbar("失败", "无法写入剪贴板");
  };
  // The headings also serve as React keys, so no two may be alike. Missing data and an empty
  // object both give "" and thus no row. The long texts get a row only if data.truncated is
  // exactly true.
  const parts = [
    ["时间", timestamp],
    ["消息", message],
    ["结构化数据", data && Object.keys(data).length > 0 ? shortData(data) : ""],
    ["完整数据", data?.truncated === true ? longTexts(data) : ""],
    ["错误", error],
    ["堆栈追踪", stackTrace],
  ] as const;
  return (
    <div className={styles.sheet}>
      <h2 id={useDialogTitleId()}>
        <LevelLabel level={level}> - {tag}</LevelLabel>
      </h2>
      <dl className={styles.detail}>
        {parts
          .filter(([, text]) => text)
          .map(([name, text]) => (
            <div key={name}>
              <dt>{name}:</dt>
              <dd>{text}</dd>
            </div>
          ))}
      </dl>
      <div className={styles.buttons}>
        <button type="button" onClick={copy}>
          复制
        </button>
        <button type="button" onClick={() => close()}>
          关闭
        </button>
      </div>
    </div>
  );
}
