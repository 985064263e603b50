import { useState } from "react";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { MatchListController } from "../match_list_controller.ts";
import { MatchFilterMenuType } from "./filter_modes.ts";
import styles from "./filter_tips.module.css";

/** Tells how many matches of a list the filter hides, until the user closes it. It comes back with the next load. */
export function MatchFilterTipsView({ list }: { list: MatchListController }) {
  const [dismissed, setDismissed] = useState<unknown>();
  // An empty list says it itself.
  if (list.hiddenCount === 0 || list.matches.length === 0 || list.matches === dismissed) return null;
  return (
    <div className={styles.bar}>
      <button
        type="button"
        className={styles.close}
        aria-label="关闭提示"
        onClick={() => setDismissed(list.matches)}
      >
        <AppImage src="assets/images/common/close_black.png" width={12} />
      </button>
      <p>筛选隐藏{list.hiddenCount}场比赛</p>
      <button
        type="button"
        className={styles.reset}
        onClick={() => list.subChannel.applyFilter({ mode: MatchFilterMenuType.all })}
      >
        恢复默认比赛
      </button>
    </div>
  );
}
