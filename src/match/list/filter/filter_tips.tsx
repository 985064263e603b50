import { useState } from "react";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { MatchListController } from "../match_list_controller.ts";
import { MatchFilterMenuType } from "./filter_modes.ts";
import styles from "./filter_tips.module.css";

/**
 * Tells how many matches of a list the filter hides, until the user closes it. It comes back with the next load, but in 关注
 * and for a day only when others are hidden.
 */
export function MatchFilterTipsView({ list }: { list: MatchListController }) {
  const { matches, hiddenCount, subChannel } = list;
  const { channel, filter } = subChannel;
  const [closed, setClosed] = useState<{ matches: unknown; filter: unknown; hiddenCount: number }>();
  const hidesOthers = filter !== closed?.filter || hiddenCount > closed.hiddenCount;
  const isBack = channel.isPersonal || channel.days ? hidesOthers : matches !== closed?.matches;
  // An empty list says it itself.
  if (hiddenCount === 0 || matches.length === 0 || !isBack) return null;
  return (
    <div className={styles.bar}>
      <button
        type="button"
        className={styles.close}
        aria-label="关闭提示"
        onClick={() => setClosed({ matches, filter, hiddenCount })}
      >
        <AppImage src="assets/images/common/close_black.png" width={12} />
      </button>
      <p>筛选隐藏{hiddenCount}场比赛</p>
      <button
        type="button"
        className={styles.reset}
        onClick={() => subChannel.applyFilter({ mode: MatchFilterMenuType.all })}
      >
        恢复默认比赛
      </button>
    </div>
  );
}
