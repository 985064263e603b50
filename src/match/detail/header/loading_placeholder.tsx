import { TransparentAppBar } from "../../../ui/bars/common_app_bar.tsx";
import { SkeletonView } from "../../../ui/page_states/state_views.tsx";
import type { MatchSportsType } from "../../list/match_models.ts";
import styles from "./header_panels.module.css";
import { HeaderBackground } from "./header_panels.tsx";

/** The page of a match of which nothing is known yet. */
export const MatchDetailHeaderBlock = ({ sport }: { sport: MatchSportsType }) => (
  <>
    <TransparentAppBar />
    <div className={styles.panel}>
      <HeaderBackground sport={sport} />
    </div>
    <SkeletonView kind="matchDetail" />
  </>
);
