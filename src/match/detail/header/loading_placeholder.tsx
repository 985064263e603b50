import type { MatchSportsType } from "../../../core/match_sports_type.ts";
import { TransparentAppBar } from "../../../ui/bars/common_app_bar.tsx";
import { SkeletonView } from "../../../ui/page_states/state_views.tsx";
import { HeaderFrame } from "./header_panels.tsx";
import styles from "./loading_placeholder.module.css";

/** The page of a match of which nothing is known yet. */
export const MatchDetailHeaderBlock = ({ sport }: { sport: MatchSportsType }) => (
  <>
    <TransparentAppBar />
    <HeaderFrame sport={sport} />
    <LoadingTabs />
  </>
);

/** Has the room of the tabs, so that nothing moves when they come. */
export const LoadingTabs = () => (
  <>
    <div className={styles.tabs} />
    <SkeletonView kind="matchDetail" />
  </>
);
