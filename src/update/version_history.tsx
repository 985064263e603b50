import { tryParseDateTime } from "../core/date_time.ts";
import { PlainPage } from "../ui/bars/plain_page.tsx";
import { HtmlContentView } from "../ui/html/html_content_view.tsx";
import { AppImage } from "../ui/images/app_image.tsx";
import { LoadedView } from "../ui/page_states/loaded_view.tsx";
import { PageEmptyView } from "../ui/page_states/state_views.tsx";
import { useLoaded } from "../ui/page_states/use_loaded.ts";
import { openVersion } from "./open_versions.ts";
import { VersionApi, VersionInfo } from "./version_api.ts";
import styles from "./version_history.module.css";

export function VersionHistoryView() {
  const history = useLoaded(VersionApi.fetchHistory);
  return (
    <PlainPage title="历史版本" className={styles.page}>
      <LoadedView of={history}>
        {(entries) => (
          <section className={styles.card}>
            {entries.map((entry, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a version may have come out once more
              <VersionHistoryItem key={index} entry={entry} />
            ))}
          </section>
        )}
      </LoadedView>
    </PlainPage>
  );
}

const VersionHistoryItem = ({ entry }: { entry: VersionInfo }) => (
  <button type="button" className={styles.item} onClick={() => openVersion({ entry })}>
    <span>
      版本 {entry.version}
      <small>{relativeTime(entry.createTime)}</small>
    </span>
    <AppImage src="assets/images/common/arrow/arrow_right.png" width={20} />
  </button>
);

/** What was new in a version. */
export function VersionDetailPage({ entry }: { entry: VersionInfo }) {
  const { version, updateDesc, createTime } = VersionInfo.fromJson(entry);
  return (
    <PlainPage title={`版本 ${version}`}>
      <section className={styles.notes}>
        {updateDesc === "" ? (
          <PageEmptyView compact text="暂无更新说明" />
        ) : (
          <HtmlContentView html={updateDesc} className={styles.text} />
        )}
      </section>
      <p className={styles.time}>更新时间：{relativeTime(createTime)}</p>
    </PlainPage>
  );
}

const hourMs = 60 * 60 * 1_000;
const dayMs = 24 * hourMs;

/** Hours, then days, and after a week the date. A text that is no time stays as it is. */
function relativeTime(createTime: string): string {
  const time = tryParseDateTime(createTime);
  if (!time) return createTime;
  const age = Date.now() - time.getTime();
  if (age >= 8 * dayMs) return `${time.getFullYear()}-${time.getMonth() + 1}-${time.getDate()}`;
  if (age >= dayMs) return `${Math.floor(age / dayMs)}天前`;
  return age < hourMs ? "刚刚" : `${Math.floor(age / hourMs)}小时前`;
}
