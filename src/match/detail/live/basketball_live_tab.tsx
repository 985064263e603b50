/*
 * Lays out the live tab of a basketball match from the one detail that its controller loads. The
 * banner and the live rooms take nothing from that detail, while the trend chart, the score table
 * and the commentary each get it as a prop and render nothing when their part is missing. Picking
 * a period goes to the controller, which keeps the choice and notifies, and the commentary reads
 * the shown period back from it instead of holding state of its own.
 */
import { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import { PageBannerSlot } from "../../../ui/marketing/page_banner_slot.tsx";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { PageEmptyView, SkeletonView } from "../../../ui/page_states/state_views.tsx";
import { SegmentTabs } from "../../../ui/tabs/segment_tabs.tsx";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import type { BasketballMatchDetailModel, BasketballTextLiveLineModel } from "../basketball_match_detail.ts";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { BasketballLiveController } from "./basketball_live_controller.ts";
import styles from "./basketball_live_tab.module.css";
import { BasketballScoreTableView, hasScoreTable } from "./basketball_score_table.tsx";
import { BasketballTrendChartView } from "./basketball_trend_chart.tsx";
import tabStyles from "./live_tab.module.css";
import { MatchLiveRoomListView } from "./match_live_rooms.tsx";

/** How a basketball match stands, and what happens in it. */
export function BasketballLiveTab({ match }: MatchTabProps) {
  const controller = useController(BasketballLiveController, () => new BasketballLiveController(match));
  const tab = useKeptCurrent(controller.current);
  const { detail, refresher } = controller;
  return (
    <div ref={tab} className={tabStyles.tab}>
      <PageStateView
        state={detail.state}
        refresher={refresher}
        loadingView={<SkeletonView kind="matchDetail" />}
        onRetry={() => detail.startOver()}
      >
        <div className={tabStyles.content}>
          <PageBannerSlot page={MarketingPositionTag.matchLivePage} className={tabStyles.banner} />
          <MatchLiveRoomListView match={match} />
          {detail.data && (
            <>
              <BasketballTrendChartView detail={detail.data} />
              <BasketballScoreTableView detail={detail.data} />
              <BasketballTextLiveView controller={controller} detail={detail.data} />
              {hasNothingYet(detail.data) && <PageEmptyView topSpacing={80} />}
            </>
          )}
        </div>
      </PageStateView>
    </div>
  );
}

/**
 * Each term mirrors the condition under which one of the three views above returns null, so the
 * empty page shows exactly when all of them are blank. A view that gets another reason to render
 * nothing needs it here too.
 */
const hasNothingYet = (detail: BasketballMatchDetailModel) =>
  detail.appMatchTrends.length === 0 && detail.appMatchTlives.length === 0 && !hasScoreTable(detail);

interface BasketballTextLiveViewProps {
  controller: BasketballLiveController;
  detail: BasketballMatchDetailModel;
}

/** The commentary, period by period. */
function BasketballTextLiveView({ controller, detail }: BasketballTextLiveViewProps) {
  const { appMatchTlives: periods } = detail;
  // The index is held between 0 and the last period, so this is undefined only when there are no
  // periods at all.
  const shown = periods[controller.period];
  if (!shown) return null;
  // The line keys count from the end: of five lines the first has key 5 and the last key 1, and a
  // sixth on top takes 6 while the others keep theirs.
  return (
    <>
      <div className={tabStyles.segments}>
        <SegmentTabs
          titles={periods.map(({ name }) => name)}
          selected={controller.period}
          onSelect={(index) => controller.choosePeriod(index)}
        />
      </div>
      <div className={tabStyles.chosen}>
        <ol className={`${tabStyles.below_segments} ${styles.lines}`}>
          {shown.data.map((line, index, { length }) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: new lines come first, so a line keeps its place from the end
            <TextLine key={length - index} line={line} detail={detail} />
          ))}
        </ol>
      </div>
    </>
  );
}

const TextLine = ({
  line,
  detail,
}: {
  /**
   * Its teamType picks the logo, 1 for home and 2 for away; another value gives an empty src.
   */
  line: BasketballTextLiveLineModel;
  detail: BasketballMatchDetailModel;
}) => (
  <li>
    <span className={styles.time}>
      {line.periodNumName} {line.time}
      <span>{line.scores}</span>
    </span>
    <TeamLogoImage src={{ 1: detail.homeTeamLogo, 2: detail.awayTeamLogo }[line.teamType] ?? ""} />
    <p>{line.data}</p>
  </li>
);
