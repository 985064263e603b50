/*
 * Draws a front page from its controller. Until there is a layout, the state of the editors' list
 * decides between skeleton and failure; after that each kind of entry in the layout is looked up
 * in a table and drawn as one section, in the editors' order. The sections share the controller
 * and the layout as props. Drawing also has an effect on loading, as the controller holds back
 * part of its requests until the view reports that it is on the screen.
 */
import { type ReactNode, useEffect } from "react";
import { openResourceItem } from "../../core/navigation/open_resource_item.ts";
import { useController } from "../../kit/use_controller.tsx";
import { openDataCentre } from "../../pages/data_pages.ts";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { PageEmptyView, PageFailureView, SkeletonView } from "../../ui/page_states/state_views.tsx";
import { RefreshList } from "../../ui/refresh_list/refresh_list.tsx";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { BannerCarousel } from "../channels/banner_carousel.tsx";
import type { HomeChannelTab } from "../home_channels.tsx";
import { HomeFeedChannelController } from "./home_feed_channel_controller.ts";
import styles from "./home_feed_channel_view.module.css";
import { HomeFeedSection } from "./home_feed_section.tsx";
import type { HomeLayoutConfig } from "./home_layout_config.ts";
import { HomeLiveSection } from "./home_live_section.tsx";
import { HomeMatchSectionView } from "./home_match_section.tsx";
import { HomeMenuSection } from "./home_menu_section.tsx";

/** A front page, as the editors have put it together. */
export function HomeFeedChannelView({ channel }: { channel: HomeChannelTab }) {
  const page = useController(HomeFeedChannelController, () => new HomeFeedChannelController(channel), {
    tag: channel.id,
    isShared: true, // with the start, which asks for it ahead
  });
  // Runs after the first commit, be it a skeleton or the page. A repeated call does no harm, as
  // the controller takes notice of the first one.
  useEffect(() => page.onDrawn(), [page]);
  const { layout, items } = page;
  // Asks for the layout and not for the state of the list, so a reload that fails later doesn't
  // replace a page that is already there.
  if (!layout)
    return (
      <PageStateView
        state={items.state}
        loadingView={<SkeletonView kind="news" />}
        onRetry={() => items.startOver()}
      >
        {null}
      </PageStateView>
    );
  return <Sections page={page} layout={layout} />;
}

interface SectionProps {
  page: HomeFeedChannelController;
  layout: HomeLayoutConfig;
}

function Sections({ page, layout }: SectionProps) {
  const part = useKeptCurrent(page.current);
  // A Set keeps the order of first appearance: banner, match, banner becomes banner, match. It
  // also makes the kind usable as a key.
  const kinds = new Set(layout.sections.map(({ button }) => button));
  return (
    <div ref={part} className={styles.page}>
      <RefreshList refresher={page.refresher} showsFooter={page.feedState === LoadingState.success}>
        <div className={styles.sections}>
          {[...kinds].map((kind) => {
            // The capital letter matters: JSX would take a lower-case name for an HTML tag.
            const Section = sections[kind];
            return Section && <Section key={kind} page={page} layout={layout} />;
          })}
        </div>
        {page.state === LoadingState.empty && <PageEmptyView />}
        {page.state === LoadingState.failure && <PageFailureView onRetry={() => page.retry()} />}
      </RefreshList>
    </div>
  );
}

/** The sections by the names that the editors give them. Several banners or menus are one section. */
const sections: Record<string, (props: SectionProps) => ReactNode> = {
  banner: BannerSection,
  menu: HomeMenuSection,
  match: MatchSection,
  live: HomeLiveSection,
  feed: HomeFeedSection,
};

function BannerSection({ layout: { banners, components } }: SectionProps) {
  // The sizes have been through readHomeLayout, which replaces a height of 0 by 110, so the
  // division below has a usable divisor.
  const { aspectWidth, aspectHeight, marginHorizontal, marginTop } = components.banner;
  return (
    <div style={{ margin: `${marginTop}px ${marginHorizontal}px 0` }}>
      <BannerCarousel
        banners={banners}
        aspect={aspectWidth / aspectHeight}
        radius={8}
        onTap={(banner) => openResourceItem(banner)}
      />
    </div>
  );
}

function MatchSection({ page, layout: { matchSource, components } }: SectionProps) {
  // This section is drawn when the layout has a match entry, and such an entry gets into the
  // sections together with its source, so the source can't be null here.
  const { limit, moreTarget } = matchSource!;
  // Matches that failed without earlier data are passed as an empty list, and null stands for
  // those still awaited. Without a target there is no handler for more.
  return (
    <CurrentPart of={[page.matches]}>
      <HomeMatchSectionView
        matches={page.matches.data ?? (page.matches.state === "failure" ? [] : null)}
        limit={limit}
        layout={components.match}
        onMore={moreTarget ? () => openDataCentre(moreTarget) : undefined}
      />
    </CurrentPart>
  );
}
