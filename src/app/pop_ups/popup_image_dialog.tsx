import { useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import type { PopUp, SnoozeRule } from "./pop_ups.ts";
import styles from "./popup_image_dialog.module.css";

const width = 300;
const greatestHeight = 520;
/** On screens that are no whole number of times as wide as the app, a line of the next page shows: it is empty. */
const gap = 2;
/** Of a picture about which the editors say nothing. */
const usualRatio = 0.75;

interface DialogAnswer {
  /** The one that was tapped; none when the user only closed the dialog. */
  tapped?: PopUp;
  /** The choice below the pictures, when it is ticked. */
  snooze: SnoozeRule | null;
}

/** Pictures that lead somewhere, with a choice below them when there is a rule. */
export async function showPopupImageDialog(
  items: readonly PopUp[],
  option: SnoozeRule | null,
): Promise<DialogAnswer> {
  const dialog = <PopupImageDialog items={items} option={option} />;
  const answer = await showAppDialog<DialogAnswer>(dialog, { label: "活动", barrierDismissible: false });
  return answer ?? { snooze: null };
}

function PopupImageDialog({ items, option }: { items: readonly PopUp[]; option: SnoozeRule | null }) {
  const route = useRoute();
  const [controller] = useState(() => new TabController(items.length));
  const currentPage = useEmitter(controller.changes, () => controller.index);
  const [snooze, setSnooze] = useState<SnoozeRule | null>(null);
  const tick = () => {
    const choice = snooze ? null : option;
    setSnooze(choice);
    route.answerWhenLeft({ snooze: choice } satisfies DialogAnswer);
  };
  const height = Math.min(greatestHeight, width / (items[0]?.ratio ?? usualRatio));
  return (
    <div className={styles.dialog}>
      <div style={{ width: width + gap, height }}>
        <TabPages controller={controller} keep="neighbours">
          {items.map((item, index) => (
            <button
              // biome-ignore lint/suspicious/noArrayIndexKey: two pictures may be the same
              key={index}
              type="button"
              className={styles.picture}
              aria-label="查看活动"
              onClick={() => route.close({ tapped: item, snooze } satisfies DialogAnswer)}
            >
              <AppImage src={item.image} width={width} height={height} fit="contain" />
            </button>
          ))}
        </TabPages>
      </div>
      {items.length > 1 && <PageDots count={items.length} index={currentPage} />}
      {option && (
        <button type="button" className={styles.option} aria-pressed={snooze !== null} onClick={tick}>
          <AppImage
            src={
              snooze
                ? "assets/images/common/account/check_circle_selected.png"
                : "assets/images/common/check/check_unselected_white.png"
            }
            width={22}
          />
          {option.text}
        </button>
      )}
      <button type="button" aria-label="关闭" onClick={() => route.close()}>
        <AppImage src="assets/images/common/close_white.png" width={24} />
      </button>
    </div>
  );
}
