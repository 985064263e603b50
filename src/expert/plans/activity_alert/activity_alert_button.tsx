/*
 * Looks up whether the target has an activity and shows a button only if so; a tap looks it up
 * afresh through `showExpertActivityAlert`.
 */
import { useEffect, useState } from "react";
import { AppImage } from "../../../ui/images/app_image.tsx";
import styles from "./activity_alert_button.module.css";
import {
  type ActivityTarget,
  resolveExpertActivityAlert,
  showExpertActivityAlert,
} from "./expert_activity.tsx";

/** Floats over the page of what was bought when its expert has an activity for the buyers. */
export function ExpertActivityAlertButton({ expertId, kind, id }: ActivityTarget) {
  const [hasAlert, setHasAlert] = useState(false);
  useEffect(() => {
    // Each run of the effect has its own flag. The cleanup clears it on unmount or for a new
    // target, so a late reply for the old one can't overwrite the newer answer.
    let isShown = true;
    void resolveExpertActivityAlert({ expertId, kind, id }).then((alert) => {
      if (isShown) setHasAlert(alert !== null);
    });
    return () => {
      isShown = false;
    };
  }, [expertId, kind, id]);
  if (!hasAlert) return null;
  return (
    <button
      type="button"
      aria-label="查看专家活动"
      className={styles.button}
      onClick={() => showExpertActivityAlert({ expertId, kind, id })}
    >
      <AppImage src="assets/images/common/expert_activity_alert_button.png" width={81} height={86} />
    </button>
  );
}
