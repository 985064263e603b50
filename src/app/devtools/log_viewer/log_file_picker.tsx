import { useRoute } from "../../../kit/page_stack_view.tsx";
import { useDialogTitleId } from "../../../ui/overlay/overlay.tsx";
import { PageEmptyView } from "../../../ui/page_states/state_views.tsx";
import styles from "./log_sheets.module.css";
import { type LogViewerController, logFileLabel } from "./log_viewer_controller.ts";

export function LogFilePicker({ viewer }: { viewer: LogViewerController }) {
  const { close } = useRoute();
  const choose = (name: string) => {
    void viewer.loadFile(name);
    close();
  };
  return (
    <div className={styles.sheet}>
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
