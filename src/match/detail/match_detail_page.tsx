/*
 * Draws the page of a match from one controller. Its facts decide whether there is a body at all,
 * its load state what stands below the head, and its header mode whether the head or a player is
 * on top. A row from the list can supply the facts before the first answer, so the head may stand
 * there while the tabs are still loading. Scrolling goes the other way: the head reports its
 * offset, and the controller decides which title the bar shows.
 */
import { type RefObject, useEffect, useState } from "react";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { useController } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import type { MatchArguments } from "../../pages/match_pages.ts";
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { CollapsingHead } from "../../ui/collapsing/collapsing_head.tsx";
import { HeadController } from "../../ui/collapsing/head_controller.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { OutdatedNotice } from "../../ui/page_states/outdated_notice.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { SectionBoundary } from "../../ui/page_states/section_boundary.tsx";
import { PageFailureView, SkeletonView } from "../../ui/page_states/state_views.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { useLightStatusBar } from "../../ui/use_light_status_bar.ts";
import { MatchHeaderBar } from "./header/header_bar.tsx";
import { MatchHeaderPanel } from "./header/header_panels.tsx";
import { LoadingTabs, MatchDetailHeaderBlock } from "./header/loading_placeholder.tsx";
import { MatchDetailController, MatchHeaderMode } from "./match_detail_controller.ts";
import styles from "./match_detail_page.module.css";
import type { MatchFacts } from "./match_facts.ts";
import { MatchAnimationView } from "./video/match_animation_view.tsx";
import { MatchLiveVideoView } from "./video/match_live_video.tsx";

/** A match of either sport: its head, and below it tabs with all that there is to know about it. */
export function MatchDetailPage(opening: MatchArguments) {
  // The whole page redraws on `match_home`. Ticks of the count-down and changes of the title go
  // out under ids of their own, so that they needn't redraw all of it.
  const match = useController(MatchDetailController, () => new MatchDetailController(opening), {
    id: "match_home",
  });
  // The ref belongs on the outermost element, which is there with and without facts; it stays the
  // same when the body takes the placeholder's place.
  const page = useKeptCurrent(match.current);
  // `facts` is a getter that works everything out anew from the head. Reading it once gives all
  // parts of this render the same object, already checked for null.
  const { facts, sport } = match;
  const colours = sport === MatchSportsType.football ? styles.football : styles.basketball;
  return (
    <div ref={page} className={`${styles.page} ${colours}`}>
      {facts ? (
        <MatchDetailPageBody page={page} match={match} facts={facts} />
      ) : (
        <UnknownMatch match={match} />
      )}
    </div>
  );
}

/** Before the first answer, unless the list has told what match it is. */
const UnknownMatch = ({ match }: { match: MatchDetailController }) =>
  match.loadState === LoadingState.failure ? (
    <>
      <CommonAppBar />
      <PageFailureView onRetry={() => match.startOver()} />
    </>
  ) : (
    <MatchDetailHeaderBlock sport={match.sport} />
  );

interface MatchPartProps {
  match: MatchDetailController;
  facts: MatchFacts;
}

function MatchDetailPageBody({
  page,
  match,
  facts,
}: MatchPartProps & { page: RefObject<HTMLDivElement | null> }) {
  useLightStatusBar(page);
  // Made once for the life of the body. A new one in each render would make the effect below
  // subscribe again every time.
  const [head] = useState(() => new HeadController());
  useEffect(() => {
    // This runs at each report of the head, but the controller notifies only when the title really
    // changes.
    const changes = head.changes.on((gone) => match.onHeadScrolled(gone));
    return () => changes.dispose();
  }, [head, match]);
  // Either the player or the head with its bar is drawn, never both. `CollapsingHead` keeps its
  // place among the children, so React keeps its state when a player opens or closes.
  const isPlaying = match.headerMode !== MatchHeaderMode.score;
  return (
    <>
      {isPlaying && <MatchPlayer match={match} facts={facts} />}
      <CollapsingHead
        controller={head}
        head={!isPlaying && <MatchHeaderPanel match={match} facts={facts} />}
        bar={!isPlaying && <MatchHeaderBar match={match} facts={facts} />}
      >
        <PageStateView
          state={match.loadState}
          loadingView={<LoadingTabs />}
          onRetry={() => match.startOver()}
        >
          <MatchTabs match={match} />
        </PageStateView>
      </CollapsingHead>
    </>
  );
}

/** Takes the place of the head. It can fill the screen, which Safari draws elsewhere for what stands in a list. */
const MatchPlayer = ({ match, facts }: MatchPartProps) =>
  match.headerMode === MatchHeaderMode.video ? (
    <MatchLiveVideoView match={match} />
  ) : (
    <MatchAnimationView facts={facts} onClose={() => match.closePlayer()} />
  );

function MatchTabs({ match }: { match: MatchDetailController }) {
  // The controller replaces these two together, so the index fits the list. Sections are keyed by
  // tab id, as a tab may move when others come in before it.
  const { tabController, tabs } = match;
  // The index of the last render: a tap on the tab that is already open is compared with it and
  // not tracked.
  const selected = useEmitter(tabController.changes, () => tabController.index);
  return (
    <>
      <AppTabBar
        controller={tabController}
        tabs={tabs.map(({ title }) => title)}
        align="center"
        height={42}
        indicator={<RoundedTabIndicator width={13} thickness={3} />}
        className={styles.tabs}
        onTap={(index) => index !== selected && match.onTabTapped(index)}
      />
      <OutdatedNotice failures={match.failures} />
      <TabPages controller={tabController} keep="visited">
        {tabs.map(({ id, view }) => (
          <SectionBoundary
            key={id}
            render={() => view.render({ match })}
            loading={<SkeletonView kind="matchDetail" />}
          />
        ))}
      </TabPages>
    </>
  );
}
