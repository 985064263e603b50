/*
 * Draws the live page from its controller, top to bottom: banners, hot matches, booked rooms, the
 * grid of rooms and the hosts' plans. State lives in the controller; the view passes taps,
 * visibility and returns to the channel back to it. A part without data takes no room, except for
 * placeholders while banners, matches or rooms are loading. Because parts above the grid can
 * appear late, two PlaceKeepers tell the scroll controller which elements should stay where they
 * are.
 */
import { type Ref, useRef } from "react";
import { PageType } from "../../core/navigation/page_type.ts";
import { PlanCard } from "../../expert/plans/cards/plan_card.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { LiveRoomListItem } from "../../live/lists/live_room_list_card.tsx";
import { openListedRoom } from "../../live/lists/open_listed_room.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ListRows, PlaceKeeper } from "../../ui/lists/list_rows.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { RefreshList } from "../../ui/refresh_list/refresh_list.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import { useReturnToChannel } from "../channels/channel_returns.ts";
import { HomeBannerSection } from "../channels/home_banner_section.tsx";
import { recordPlanTap } from "../plan_tap.ts";
import { HotMatchStrip } from "./hot_match_strip.tsx";
import { MyAppointmentsStrip } from "./my_appointments_strip.tsx";
import { NewsLiveController } from "./news_live_controller.ts";
import styles from "./news_live_tab_view.module.css";
import { countShownRooms } from "./shown_rooms.ts";

/** The channel 直播: what is on air and what will be, and the plans of those who are live. */
export function NewsLiveTabView() {
  const page = useController(NewsLiveController, () => new NewsLiveController());
  const view = useRef<HTMLDivElement>(null);
  // Both PlaceKeepers read this when their rows function is called, not while rendering, so the
  // section must be mounted by then. It is, since RoomGrid renders its section in every state.
  const rooms = useRef<HTMLElement>(null);
  // The controller's reloading and its decision to hold the scroll position both depend on this
  // report.
  useSeen(view, (isSeen) => page.setSeen(isSeen));
  useReturnToChannel(() => page.refresher.refresh());
  const { hotMatches, shownHotMatches, shownAppointments, plans, refresher, scroll } = page;
  // The appointments strip is keyed by lastBooked, so booking another listed room mounts it anew,
  // without the state it had, and the new room stands first. A cancellation leaves the key and
  // thus the strip. The strip has no placeholder: it appears when there is something to show,
  // which is why the rooms below need a PlaceKeeper. The footer is tied to the plans, as they are
  // what loads more.
  return (
    <div ref={view} className={styles.view}>
      <RefreshList refresher={refresher} scroll={scroll} showsFooter={plans.cards.length > 0}>
        <div className={styles.page}>
          <Banners page={page} />
          {hotMatches.state === "loading" && <div className={styles.place_of_matches} />}
          {shownHotMatches.length > 0 && (
            <HotMatchStrip matches={shownHotMatches} onTap={(match) => page.openHotMatch(match)} />
          )}
          {shownAppointments.length > 0 && (
            <MyAppointmentsStrip key={page.lastBooked} rooms={shownAppointments} />
          )}
          <RoomGrid ref={rooms} page={page} />
          <PlaceKeeper scroll={scroll} rows={() => tabsAndRooms(rooms.current!)} />
          {plans.cards.length > 0 && <h2 className={styles.title}>主播方案</h2>}
          <ListRows items={plans.cards} rowKey={({ expertId }) => expertId}>
            {(plan) => (
              <div className={styles.plan}>
                <PlanCard plan={plan} onTap={() => recordPlanTap(plan, PageType.anchorPlan)} />
              </div>
            )}
          </ListRows>
          {/* Where no room and no plan on the screen can keep its place, the grid does. */}
          <PlaceKeeper scroll={scroll} rows={() => [rooms.current!]} />
        </div>
      </RefreshList>
    </div>
  );
}

/** The tabs, too: whoever taps one finds it where it was. */
const tabsAndRooms = (grid: Element) => [...grid.querySelectorAll(`[role=tablist], .${styles.rooms} > *`)];

function Banners({ page: { banners, bannerAspect } }: { page: NewsLiveController }) {
  // Without banners there is nothing to keep space for, so the aspect isn't waited for either.
  if (banners.state === "empty" || banners.state === "failure") return null;
  // Banners are held back until their aspect is settled, or they would change height on the
  // screen. If the aspect fails, it is no longer loading, and they are drawn with undefined for
  // it. The assertion on banners.data rests on loading, empty and failure having been dealt with.
  const areComing = banners.state === "loading" || bannerAspect.state === "loading";
  return (
    <div className={styles.banners}>
      {areComing ? (
        <div className={styles.place_of_banners} />
      ) : (
        <HomeBannerSection sportsId={0} banners={banners.data!} aspect={bannerAspect.data ?? undefined} />
      )}
    </div>
  );
}

/**
 * Shows the tabs in any state, so another order can be chosen while one is loading, empty or
 * failed. The cards lie within PageStateView, whereas the button to unfold depends on the number
 * of rooms alone.
 */
function RoomGrid({ ref, page }: { ref: Ref<HTMLElement>; page: NewsLiveController }) {
  const { rooms, roomTabs, roomTab, isExpanded } = page;
  // Before an answer this is empty, so folded is 0, not less than 0 rooms, and no button to unfold
  // appears.
  const all = rooms.data ?? [];
  // With 10 rooms and 7 on air this is 8, so two are hidden and the button is offered. With 6
  // rooms it is 6, and there is nothing to unfold.
  const folded = countShownRooms(all);
  // A single room gets a second card with null beside it, which fills the row of two.
  return (
    <section ref={ref} aria-label="直播间">
      <div className={styles.tabs} role="tablist">
        {roomTabs.map((tab) => (
          <button
            key={tab.type}
            type="button"
            role="tab"
            aria-selected={tab === roomTab}
            onClick={() => page.selectRoomTab(tab)}
          >
            {tab.name}
          </button>
        ))}
      </div>
      <PageStateView
        state={rooms.state}
        loadingView={<div className={styles.place} />}
        emptyView={<p className={styles.none}>暂无直播</p>}
        onRetry={() => rooms.startOver()}
      >
        <div className={styles.rooms}>
          {all.slice(0, isExpanded ? all.length : folded).map((room) => (
            <LiveRoomListItem key={room.liveId} room={room} onTap={openListedRoom} />
          ))}
          {all.length === 1 && <LiveRoomListItem room={null} onTap={openListedRoom} />}
        </div>
      </PageStateView>
      {folded < all.length && (
        <button
          type="button"
          className={styles.more}
          aria-expanded={isExpanded}
          onClick={() => page.toggleExpanded()}
        >
          {isExpanded ? "收起" : "查看更多"}
          <AppImage src={`assets/images/common/arrow/arrow_${isExpanded ? "up" : "down"}.png`} width={10} />
        </button>
      )}
    </section>
  );
}
