/*
 * Opens a dialog that suggests experts, and turns the way it was left into a number of seconds.
 * The experts, their ticks and the current batch live in a `SuggestedExperts` controller that the
 * grid and the buttons share. The sheet itself keeps only the snooze tick and leaves the matching
 * answer with the route ahead of time, so closing needs no value.
 */
import { useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import styles from "./home_expert_alert.module.css";
import { SuggestedExperts } from "./suggested_experts.ts";
import type { SuggestedExpert } from "./suggested_experts_api.ts";
import { SuggestedButtons, SuggestedGrid } from "./suggested_grid.tsx";

interface SnoozeOption {
  /** For how many seconds the sheet then stays away. */
  duration: number;
  text: string;
}

interface HomeExpertAlertProps {
  given: readonly SuggestedExpert[];
  /**
   * With null the sheet has no snooze button, so the answer stays 0.
   */
  option: SnoozeOption | null;
}

/** Proposes experts to follow. The answer is the ticked option's duration, 0 without one. */
export const showHomeExpertAlert = async (given: readonly SuggestedExpert[], option: SnoozeOption | null) =>
  (await showAppGeneralDialog<number>(<HomeExpertAlertSheet given={given} option={option} />, {
    background: "var(--surface)",
    cornerRadius: 8,
  })) ?? 0;

function HomeExpertAlertSheet({ given, option }: HomeExpertAlertProps) {
  const route = useRoute();
  const titleId = useDialogTitleId();
  // `given` is only the starting list; the controller replaces its own copy as experts are ticked
  // or followed.
  const experts = useController(SuggestedExperts, () => new SuggestedExperts(given));
  const [snoozeChecked, setSnoozeChecked] = useState(false);
  const toggleSnooze = () => {
    // `snoozeChecked` is still the value from before the tap. With a duration of 3600, the first
    // tap leaves 3600 as the answer and the second puts it back to 0. Without any tap no answer is
    // set, and the caller's `?? 0` applies.
    route.answerWhenLeft(snoozeChecked ? 0 : option?.duration);
    setSnoozeChecked(!snoozeChecked);
  };
  return (
    <div className={styles.sheet}>
      <h2 id={titleId} className={styles.title}>
        热门专家推荐
      </h2>
      <p className={styles.line}>为您推荐一批战绩正佳的专家</p>
      <div className={styles.grid}>
        <SuggestedGrid experts={experts} />
      </div>
      <SuggestedButtons experts={experts} />
      {option && (
        <button type="button" className={styles.snooze} aria-pressed={snoozeChecked} onClick={toggleSnooze}>
          <AppImage
            src={`assets/images/common/account/check_circle_${snoozeChecked ? "selected" : "unselected"}.png`}
            width={16}
          />
          {option.text}
        </button>
      )}
      <button type="button" className={styles.close} aria-label="关闭" onClick={() => route.close()}>
        <AppImage src="assets/images/common/close_black.png" width={20} />
      </button>
    </div>
  );
}
