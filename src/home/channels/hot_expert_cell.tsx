import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { ExpertLive } from "../../expert/badges/live_badge.tsx";
import type { HotExpertModel } from "../../expert/hot_expert.ts";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import styles from "./hot_expert_cell.module.css";

interface HotExpertCellProps {
  /** None for a place that is still free. */
  expert?: HotExpertModel;
  onTap: (expert: HotExpertModel) => void;
}

/** An expert in one cell of a grid; a ring that breathes tells who is live. */
export function HotExpertCell({ expert, onTap }: HotExpertCellProps) {
  const showsTag = useShowRule(ShowRuleKey.expertRecords);
  const live = expert?.live ?? 0;
  return (
    <button type="button" className={styles.cell} disabled={!expert} onClick={() => onTap(expert!)}>
      <span className={styles.avatar} data-live={live}>
        <ExpertAvatarImage src={expert?.expertLogo ?? ""} diameter={40} />
        {live === ExpertLive.announced && <b>待直播</b>}
        {live === ExpertLive.onAir && <b>直播中</b>}
      </span>
      <span className={styles.name}>{expert?.expertName ?? "虚位以待"}</span>
      {showsTag && <span className={styles.tag}>{expert?.tag}</span>}
    </button>
  );
}
