/*
 * Asks the user for a stream and answers through a promise. In full screen a panel opens at the
 * side, otherwise a sheet with a cancel button, and both draw the same rows. A row closes its
 * overlay with the source tapped, and that value becomes the answer; cancelling closes it without
 * one, which gives undefined.
 */
import { useRoute } from "../../../kit/page_stack_view.tsx";
import { LivingIcon } from "../../../ui/images/living_icon.tsx";
import { showAppBottomSheet, showAppGeneralDialog } from "../../../ui/overlay/app_overlays.tsx";
import type { MatchLiveRoomModel } from "../match_detail_api.ts";
import styles from "./live_source_picker.module.css";

interface PickerProps {
  sources: readonly MatchLiveRoomModel[];
  /**
   * Null when nothing is chosen yet; then no row is marked.
   */
  current: MatchLiveRoomModel | null;
}

/** Lets the user choose a stream; undefined when the old one stays. */
export const pickLiveSource = (picker: PickerProps, isFull: boolean) =>
  isFull
    ? showAppBottomSheet<MatchLiveRoomModel>(<LiveSourceSidePanel {...picker} />, {
        label: "换数据源",
        barrierColour: "rgb(0 0 0 / 10%)",
        useSafeArea: false,
      })
    : showAppGeneralDialog<MatchLiveRoomModel>(<LiveSourceSheet {...picker} />, {
        label: "换数据源",
        background: "var(--surface)",
      });

function LiveSourceSheet(picker: PickerProps) {
  const route = useRoute();
  return (
    <>
      <div className={styles.sheet_rows}>
        <SourceRows {...picker} />
      </div>
      <button type="button" className={styles.cancel} onClick={() => route.close()}>
        取消
      </button>
    </>
  );
}

/** For a picture that fills the screen: it stays in sight. */
function LiveSourceSidePanel(picker: PickerProps) {
  const route = useRoute();
  return (
    <div className={styles.side}>
      <button type="button" className={styles.beside} aria-label="取消" onClick={() => route.close()} />
      <div className={styles.panel}>
        <SourceRows {...picker} isInPanel />
      </div>
    </div>
  );
}

/**
 * Closes with the very object from `sources`, not a copy. A source without a name reads "直播源" in
 * the sheet and stays blank in the panel.
 */
function SourceRows({ sources, current, isInPanel = false }: PickerProps & { isInPanel?: boolean }) {
  const route = useRoute();
  // The panel goes by the address alone, so two names for one address are both marked; the sheet
  // wants the name to match too. With no current source the addresses already differ, and
  // `current.name` is never read.
  const isCurrent = ({ url, name }: MatchLiveRoomModel) =>
    url === current?.url && (isInPanel || name === current.name);
  return sources.map((source, index) => (
    <button
      // biome-ignore lint/suspicious/noArrayIndexKey: sources have no ids, and the list stays as it is
      key={index}
      type="button"
      className={styles.row}
      aria-pressed={isCurrent(source)}
      onClick={() => route.close(source)}
    >
      <span>{source.name || (isInPanel ? "" : "直播源")}</span>
      <LivingIcon src="assets/images/common/live_gif.gif" width={15} />
    </button>
  ));
}
