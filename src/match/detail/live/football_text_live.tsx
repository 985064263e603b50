/*
 * Lists the commentary of a football match in the order it was loaded, each line with its minute,
 * a marker and the text.
 */
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { Loaded } from "../../../ui/page_states/loaded.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { eventIconAsset, eventKindName } from "../../list/event_kinds.ts";
import type { TextLiveModel } from "./football_live_models.ts";
import styles from "./football_text_live.module.css";
import { NothingYet } from "./nothing_yet.tsx";

/** The commentary of a football match, line by line. */
export const FootballTextLiveView = ({ lines }: { lines: Loaded<TextLiveModel[]> }) => (
  <PageStateView state={lines.state} emptyView={<NothingYet />} onRetry={() => lines.startOver()}>
    <ol className={styles.card}>
      {lines.data?.map((line, index, { length }) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: new lines come first, so a line keeps its place from the end
        <TextLine key={length - index} line={line} />
      ))}
    </ol>
  </PageStateView>
);

function TextLine({ line: { kind, processTime, content } }: { line: TextLiveModel }) {
  // A kind without a picture has an empty asset, and the marker then holds a bare element instead
  // of an image.
  const icon = eventIconAsset(kind);
  // An empty processTime stays empty instead of leaving a lone minute sign; "12" becomes 12′.
  return (
    <li>
      <time>{processTime && `${processTime}′`}</time>
      <span className={styles.marker}>
        {icon ? <AppImage className={styles.icon} src={icon} width={16} alt={eventKindName(kind)} /> : <i />}
      </span>
      <p>{content}</p>
    </li>
  );
}
