import { partOnDemand } from "../../kit/on_demand.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import type { HomeFeedChannelController } from "./home_feed_channel_controller.ts";
import type { HomeLayoutConfig } from "./home_layout_config.ts";

interface HomeLiveSectionProps {
  page: HomeFeedChannelController;
  layout: HomeLayoutConfig;
}

/** The app may open with this page: the rooms stand below its first screen, or at the end of it. */
const HomeLiveSectionView = partOnDemand(() =>
  import("../../live/lists/expert_live_strip.tsx").then((file) => file.HomeLiveSectionView),
);

/** Live rooms that the editors put forward. */
export function HomeLiveSection({ page, layout: { sections, components } }: HomeLiveSectionProps) {
  const { columnCount, spacing, marginHorizontal, marginTop } = components.live;
  const { state, data: rooms } = page.liveRooms;
  // As high as the strip: its header, and below the cover of a room two lines.
  const column = `(100% - ${(columnCount - 1) * spacing}px) / ${columnCount}`;
  const place = <div style={{ paddingTop: `calc(81px + ${column} * 14 / 25)` }} />;
  return (
    <CurrentPart of={[page.liveRooms]}>
      {(state === LoadingState.loading || (rooms && rooms.length > 0)) && (
        <div style={{ padding: `${marginTop}px ${marginHorizontal}px 0` }}>
          {rooms ? (
            <HomeLiveSectionView
              rooms={rooms}
              title={sections.find(({ button }) => button === "live")?.title.trim() || "专家直播"}
              columns={columnCount}
              gap={spacing}
              place={place}
            />
          ) : (
            place
          )}
        </div>
      )}
    </CurrentPart>
  );
}
