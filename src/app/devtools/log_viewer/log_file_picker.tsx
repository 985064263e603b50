/*
 * Lists the log files in a sheet and hands the chosen one to the log viewer. It holds no state:
 * the names and the selection are the viewer's, as its last refresh left them.
 */
import { useRoute } from "../../../kit/page_stack_view.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { useDialogTitleId } from "../../../ui/overlay/overlay.tsx";
import { PageEmptyView } from "../../../ui/page_states/state_views.tsx";
import styles from "./log_sheets.module.css";
import { type LogViewerController, logFileLabel } from "./log_viewer_controller.ts";

export function LogFilePicker({ viewer }: { viewer: LogViewerController }) {
  const { close } = useRoute();
  const choose = (name: string) => {
    // Not awaited: the sheet closes at once, and the viewer shows the records when they have been
    // read. loadFile sets the selection before its first await.
    void viewer.loadFile(name);
    close();
  };
  return (
    <div className={styles.sheet}>
      <button type="button" className={styles.close} aria-label="关闭" onClick={() => close()}>
        <AppImage src="assets/images/common/close_black.png" width={20} />
      </button>
      <h2 id={useDialogTitleId()}>选择日志文件</h2>
      {viewer.logFiles.length === 0 && <PageEmptyView compact text="暂无日志文件" />}
      {viewer.logFiles.map((name) => (
        <button
          key={name}
          type="button"
          className={styles.choice}
          aria-pressed={name === viewer.selectedFile}
          onClick={() => choose(name)}
        >
          {logFileLabel(name)}
        </button>
      ))}
    </div>
  );
}
