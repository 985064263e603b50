import type { MatchSportsType } from "../../../core/match_sports_type.ts";
import { TransparentAppBar } from "../../../ui/bars/common_app_bar.tsx";
import { SkeletonView } from "../../../ui/page_states/state_views.tsx";
import { HeaderFrame } from "./header_panels.tsx";

/** The page of a match of which nothing is known yet. */
export const MatchDetailHeaderBlock = ({ sport }: { sport: MatchSportsType }) => (
  <>
    <TransparentAppBar />
    <HeaderFrame sport={sport} />
    <SkeletonView kind="matchDetail" />
  </>
);
