import type { ReactNode } from "react";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { openResourceItem } from "../../core/navigation/open_resource_item.ts";
import { ExpertLiveStrip, OneLiveRoomEntry } from "../../live/lists/expert_live_strip.tsx";
import { LiveInfoModel } from "../../live/room/live_room_api.ts";
import { LatestMessagesCard } from "../../messages/centre/latest_messages_card.tsx";
import { openMenuEntry } from "../../mine/open_menu_action.ts";
import { openLiveChannel } from "../../pages/live_pages.ts";
import { Analytics } from "../../platform/analytics.ts";
import { Carousel } from "../../ui/controls/carousel.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { PagedIconGrid } from "../../ui/lists/paged_icon_grid.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { HomeBannerSection } from "../channels/home_banner_section.tsx";
import { HomeHotExpertSection } from "../channels/home_hot_expert_section.tsx";
import styles from "./home_channel_header.module.css";
import type { HomeSportController } from "./home_sport_controller.ts";
import { HeadSectionType } from "./sport_channel_config.ts";

interface SectionProps {
  page: HomeSportController;
}

/** What stands above the plans of a sport, in the editors' order. */
export function HomeChannelHeader({ page }: SectionProps) {
  const part = useKeptCurrent(page.current);
  return (
    <div ref={part} className={styles.head}>
      {(page.config!.sections ?? builtInOrder).map((type, place) => {
        const Section = sections[type];
        // biome-ignore lint/suspicious/noArrayIndexKey: a section may come twice
        return Section && <Section key={place} page={page} />;
      })}
    </div>
  );
}

const sections: Readonly<Record<number, (props: SectionProps) => ReactNode>> = {
  [HeadSectionType.banners]: Banners,
  [HeadSectionType.entries]: ({ page }) => <HomeChannelEntryGrid entries={page.config!.entries} />,
  [HeadSectionType.notices]: ({ page }) => <HomeNoticeSection notices={page.config!.notices} />,
  [HeadSectionType.lives]: Lives,
  [HeadSectionType.hotExperts]: HotExperts,
  [HeadSectionType.messages]: LatestMessagesCard,
};

const builtInOrder = [
  HeadSectionType.banners,
  HeadSectionType.messages,
  HeadSectionType.entries,
  HeadSectionType.notices,
  HeadSectionType.lives,
  HeadSectionType.hotExperts,
];

function Banners({ page: { config, channel } }: SectionProps) {
  if (config!.banners.length === 0) return null;
  return (
    <HomeBannerSection sportsId={channel.sportsId} banners={config!.banners} aspect={config!.bannerAspect} />
  );
}

function Lives({ page: { rooms, expectedRooms, channel } }: SectionProps) {
  const openChannel = () => {
    Analytics.trackEvent("home_live_jump", `{location: ${channel.title}}`);
    void openLiveChannel();
  };
  if (rooms.state !== LoadingState.loading) return <LiveRooms rooms={rooms.data ?? []} onTap={openChannel} />;
  // As high as they will likely be: what stands below doesn't move under a finger.
  const blank = Array.from({ length: Math.min(expectedRooms, 2) }, (_, liveId) =>
    LiveInfoModel.create({ liveId }),
  );
  return (
    <div className={styles.place}>
      <LiveRooms rooms={blank} onTap={openChannel} />
    </div>
  );
}

function LiveRooms({ rooms, onTap }: { rooms: readonly LiveInfoModel[]; onTap: () => void }) {
  const [room, ...others] = rooms;
  if (!room) return null;
  return others.length > 0 ? (
    <ExpertLiveStrip rooms={rooms} />
  ) : (
    <OneLiveRoomEntry room={room} onTap={onTap} />
  );
}

function HotExperts({ page }: SectionProps) {
  const { channel, hotExpertTabs, hotExpertChannels } = page;
  return (
    <HomeHotExpertSection
      sportsId={channel.sportsId}
      title={channel.title}
      tabs={hotExpertTabs}
      channels={hotExpertChannels}
      expertsOf={(id) => page.hotExpertsOf(id).data ?? []}
    />
  );
}

const HomeChannelEntryGrid = ({ entries }: { entries: readonly ResourceConfigItem[] }) =>
  entries.length > 0 && <PagedIconGrid entries={entries} marginTop={0} onTap={openMenuEntry} />;

/** What the editors have to tell, one line after the other. */
const HomeNoticeSection = ({ notices }: { notices: readonly ResourceConfigItem[] }) =>
  notices.length > 0 && (
    <section className={styles.notices} aria-label="公告">
      <AppImage src="assets/images/home/home_gonggao.png" width={30} height={12} />
      <div className={styles.lines}>
        <Carousel isVertical easing="cubic-bezier(0.4, 0, 0.2, 1)">
          {notices.map((notice, place) => (
            <button
              // biome-ignore lint/suspicious/noArrayIndexKey: two notices may read the same
              key={place}
              type="button"
              className={styles.notice}
              onClick={() => openResourceItem(notice)}
            >
              {notice.title}
            </button>
          ))}
        </Carousel>
      </div>
    </section>
  );
