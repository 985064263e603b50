import type { ReactNode } from "react";
import { openRankingRules } from "../../pages/expert_pages.ts";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./rank_frame.module.css";

/** A page with rankings: a picture behind its bar, which also leads to the rules. */
export const RankFrame = ({ title, children }: { title: ReactNode; children: ReactNode }) => (
  <div className={styles.page}>
    <AppImage
      src="assets/images/expert/expert_rank_bg.png"
      width="100%"
      height={359}
      className={styles.picture}
    />
    <CommonAppBar title={title} actions={<RulesButton />} background="transparent" colour="#ffffff" />
    {children}
  </div>
);

const RulesButton = () => (
  <BarAction label="专家榜规则" onTap={() => openRankingRules()}>
    <AppImage src="assets/images/expert/expert_rank_rule.png" width={24} />
  </BarAction>
);
