/*
 * Shows the parts of a season as a list in a dialog and gives back the index of the one tapped.
 * The sheet closes its own route with that index, which becomes the dialog's result. As 0 is a
 * valid answer, a caller has to compare with undefined instead of testing for truth.
 */
import { useRoute } from "../../../kit/page_stack_view.tsx";
import { ScrollArea } from "../../../ui/lists/scroll_area.tsx";
import { showAppGeneralDialog } from "../../../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../../../ui/overlay/overlay.tsx";
import styles from "./stage_picker.module.css";

/** Lets the user choose a part of a season. Gives its index, or undefined when the old choice stays. */
export const showStagePicker = (labels: readonly string[], selected: number) =>
  showAppGeneralDialog<number>(<StagePickerSheet labels={labels} selected={selected} />, {
    background: "var(--surface)",
    cornerRadius: 12,
  });

/**
 * Stands outside the component so that the ref stays the same function from render to render:
 * React then calls it when the option appears, not again on each render, which would scroll the
 * list back. On removal React passes null.
 */
const showInMiddle = (option: HTMLElement | null) => option?.scrollIntoView({ block: "center" });

/**
 * Works by index throughout, since labels may repeat. When `selected` matches no index, no option
 * is marked and nothing is scrolled.
 */
function StagePickerSheet({ labels, selected }: { labels: readonly string[]; selected: number }) {
  const route = useRoute();
  return (
    <div className={styles.panel}>
      <div className={styles.handle} />
      <h2 id={useDialogTitleId()}>选择赛事阶段</h2>
      <ScrollArea>
        <div role="listbox">
          {labels.map((label, index) => (
            <button
              // biome-ignore lint/suspicious/noArrayIndexKey: two parts may have the same name
              key={index}
              type="button"
              role="option"
              aria-selected={index === selected}
              ref={index === selected ? showInMiddle : undefined}
              className={styles.option}
              onClick={() => route.close(index)}
            >
              {label}
            </button>
          ))}
        </div>
      </ScrollArea>
    </div>
  );
}
