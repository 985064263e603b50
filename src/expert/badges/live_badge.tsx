import { LivingIcon } from "../../ui/images/living_icon.tsx";
import styles from "./live_badge.module.css";

/** Whether an expert can be seen live; codes of the protocol, with 0 for no. */
export const ExpertLive = { announced: 1, onAir: 2 } as const;

export const ExpertLiveBadge = ({ live }: { live: number }) => (
  <span className={styles.badge}>
    {live === ExpertLive.onAir ? "直播中" : "待直播"}
    {live === ExpertLive.onAir && <LivingIcon src="assets/images/expert/expert_home_living.gif" width={12} />}
  </span>
);
