/*
 * Puts together the analysis tab of a football match from two requests, one for the standings and
 * one for the analysis. Each has an AwaitedCard of its own, while the controller's parts and the
 * presence of any content together give the state of the whole frame. Past meetings, recent
 * results and coming fixtures get a card only when they have rows.
 */
import { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import { AwaitedCard } from "../cards/awaited_card.tsx";
import { TitledCard } from "../cards/card.tsx";
import { TabFrame } from "../cards/tab_frame.tsx";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { FootballAnalysisModel } from "./analysis_models.ts";
import { FootballAnalysisController } from "./football_analysis_controller.ts";
import { AnalysisSectionView } from "./record_section.tsx";
import { AnalysisStandingsCard, hasStandings } from "./standings_card.tsx";
import { AnalysisFixtureTableView } from "./upcoming_fixtures_table.tsx";

/**
 * Gives the lists below something to be read from while there is no analysis. It is made once and
 * shared by every tab, so it must not be changed.
 */
const nothing = FootballAnalysisModel.create();

/** How both teams of a football match have done, where they stand and whom they meet next. */
export function FootballAnalysisTab({ match }: MatchTabProps) {
  const controller = useController(FootballAnalysisController, () => new FootballAnalysisController(match));
  const tab = useKeptCurrent(controller.current);
  const { parts, refresher } = controller;
  const standings = controller.standings.data;
  const analysis = controller.analysis.data ?? nothing;
  // The ids come from the reply, like the homeId and guestId in its fixtures, and tell each
  // fixture table which team it is about.
  const { vsList, homeVsList, guestVsList, homeMatchList, guestMatchList, homeId, guestId } = analysis;
  // The match must have its facts before this tab is drawn. The sides are read in the order home,
  // guest, which also pairs each team with its lists below.
  const [home, guest] = match.facts!.sides;
  // Rows of either team are enough: with none for home and six for guest the card appears with the
  // guest's part alone. The same goes for the fixtures.
  const hasRecent = homeVsList.length + guestVsList.length > 0;
  const hasFixtures = homeMatchList.length + guestMatchList.length > 0;
  // Looks across both requests, so standings alone are enough for the tab to have content, and so
  // is a single list of the analysis.
  const hasContent = hasStandings(standings) || vsList.length > 0 || hasRecent || hasFixtures;
  return (
    <TabFrame
      ref={tab}
      state={stateOfParts(parts, hasContent)}
      refresher={refresher}
      onRetry={() => controller.startOver()}
      banner={MarketingPositionTag.matchDataPage}
    >
      <AwaitedCard of={controller.standings} height={472}>
        {hasStandings(standings) && <AnalysisStandingsCard standings={standings} />}
      </AwaitedCard>
      <AwaitedCard of={controller.analysis} height={535}>
        {vsList.length > 0 && (
          <TitledCard title="两队交锋">
            <AnalysisSectionView kind="all" matches={vsList} ahead={analysis} />
          </TitledCard>
        )}
        {hasRecent && (
          <TitledCard title="近期战绩">
            {homeVsList.length > 0 && (
              <AnalysisSectionView kind="home" matches={homeVsList} ahead={analysis} team={home} />
            )}
            {guestVsList.length > 0 && (
              <AnalysisSectionView kind="guest" matches={guestVsList} ahead={analysis} team={guest} />
            )}
          </TitledCard>
        )}
        {hasFixtures && (
          <TitledCard title="近期比赛">
            {homeMatchList.length > 0 && (
              <AnalysisFixtureTableView fixtures={homeMatchList} focus={homeId} team={home} />
            )}
            {guestMatchList.length > 0 && (
              <AnalysisFixtureTableView fixtures={guestMatchList} focus={guestId} team={guest} />
            )}
          </TitledCard>
        )}
      </AwaitedCard>
    </TabFrame>
  );
}
