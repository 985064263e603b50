/*
 * Lays out the live tab of a football match, with the score board above the sub-tab chosen in the
 * controller. The statistics are read in two places, their summary for the board and their groups
 * for the third sub-tab. Choosing a sub-tab goes through setEventFilter, which keeps the index,
 * notifies and loads again. Until the countdown is over, a clock to the kickoff takes the place of
 * whichever sub-tab is chosen.
 */
import { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { useController, useView } from "../../../kit/use_controller.tsx";
import { PageBannerSlot } from "../../../ui/marketing/page_banner_slot.tsx";
import { RefreshList } from "../../../ui/refresh_list/refresh_list.tsx";
import { SegmentTabs } from "../../../ui/tabs/segment_tabs.tsx";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import { countdownOver } from "../kickoff_countdown.ts";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { FootballEventTimelineView } from "./event_timeline.tsx";
import { FootballLiveController } from "./football_live_controller.ts";
import { FootballLiveScoreBoard } from "./football_score_board.tsx";
import { FootballTechnicStatsView } from "./football_technic_list.tsx";
import { FootballTextLiveView } from "./football_text_live.tsx";
import { FootballLiveClockView } from "./kickoff_clock.tsx";
import styles from "./live_tab.module.css";
import { MatchLiveRoomListView } from "./match_live_rooms.tsx";

/** How a football match stands, and what happens in it. */
export function FootballLiveTab({ match }: MatchTabProps) {
  const controller = useController(FootballLiveController, () => new FootballLiveController(match));
  useView(match, "match_home");
  const tab = useKeptCurrent(controller.current);
  // technic.data may still be missing, which gives the board an empty summary, but match.facts is
  // asserted, so the tab must not render before the match has its facts.
  const { subTabs, subTabIndex, technic, refresher } = controller;
  return (
    <div ref={tab} className={styles.tab}>
      <RefreshList refresher={refresher}>
        <div className={styles.content}>
          <PageBannerSlot page={MarketingPositionTag.matchLivePage} className={styles.banner} />
          <MatchLiveRoomListView match={match} />
          <FootballLiveScoreBoard top={technic.data?.topDetail ?? []} sides={match.facts!.sides} />
          <div className={styles.segments}>
            <SegmentTabs
              titles={subTabs.map(({ title }) => title)}
              selected={subTabIndex}
              onSelect={(index) => controller.setEventFilter(index)}
            />
          </div>
          <SubTab controller={controller} />
        </div>
      </RefreshList>
    </div>
  );
}

function SubTab({ controller }: { controller: FootballLiveController }) {
  const match = useView(controller.match, "match_countdown");
  // The controller's load makes the same test before it asks for the chosen content, so the two
  // have to change together.
  if (match.countdownText !== countdownOver) return <FootballLiveClockView text={match.countdownText} />;
  return (
    <div className={styles.chosen}>
      <ChosenSubTab controller={controller} />
    </div>
  );
}

function ChosenSubTab({ controller }: { controller: FootballLiveController }) {
  const { subTabIndex, textLive, events, technic } = controller;
  // The indexes follow the order of subTabs in the controller, which starts at 1, the events. A
  // sub-tab added there needs a branch here, or it shows the statistics.
  if (subTabIndex === 0) return <FootballTextLiveView lines={textLive} />;
  if (subTabIndex === 1) return <FootballEventTimelineView events={events} />;
  return <FootballTechnicStatsView technic={technic} />;
}
