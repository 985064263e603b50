/*
 * Gives ranking pages a common look: a picture behind the bar, and one action in the bar that
 * opens the rules. Title and content come from the caller.
 */
import type { ReactNode } from "react";
import { openRankingRules } from "../../pages/expert_pages.ts";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PicturePage } from "../../ui/bars/picture_page.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";

/** A page with rankings, from which one gets to their rules. */
export const RankFrame = ({ title, children }: { title: ReactNode; children: ReactNode }) => (
  <PicturePage
    title={title}
    actions={<RulesButton />}
    colour="#ffffff"
    picture="assets/images/expert/expert_rank_bg.png"
    pictureHeight={359}
    ground="var(--brand)"
  >
    {children}
  </PicturePage>
);

/**
 * The label puts into words what is otherwise only a picture.
 */
const RulesButton = () => (
  <BarAction label="专家榜规则" onTap={() => openRankingRules()}>
    <AppImage src="assets/images/expert/expert_rank_rule.png" width={24} />
  </BarAction>
);
