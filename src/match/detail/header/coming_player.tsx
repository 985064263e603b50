import type { MatchFacts } from "../match_facts.ts";
import styles from "./coming_player.module.css";
import { TitleBarActionView } from "./title_bar_action_view.tsx";

/** Stands in for the video and the animation, which have not been built. */
export const ComingPlayer = ({ facts: { sides }, onClose }: { facts: MatchFacts; onClose: () => void }) => (
  <div className={styles.player}>
    该功能即将上线
    <TitleBarActionView title={sides.map(({ name }) => name).join(" vs ")} onBack={onClose} />
  </div>
);
