/*
 * Loads the editors' remark for a match and builds the cards of the information tab from it. The
 * remark is split into lines per team, and a card is made only where there is something to put in
 * it. The list of cards and the state of the remark then decide together what the frame shows.
 */
import { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { useLoaded } from "../../../ui/page_states/use_loaded.ts";
import { TabFrame } from "../cards/tab_frame.tsx";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { MatchInfoItemListView } from "./favourable_card.tsx";
import { InjuryAnalysisCard } from "./injury_analysis_card.tsx";
import { fetchMatchRemark, MatchInfoModel } from "./match_info_models.ts";
import { MatchInfoTeamTextItem, MatchInfoTextItem } from "./remark_cards.tsx";
import { MatchInfoTwoTeamLists } from "./strength_card.tsx";
import { splitInfoLines, type TeamInfo, teamsOf } from "./team_info.ts";

/**
 * Stands in for the remark while there is no data, so the code below needs no case for null.
 */
const nothing = MatchInfoModel.create();

/** What one should know before a match, in words. */
export function MatchInfoTab({ match }: MatchTabProps) {
  const remark = useLoaded(() => fetchMatchRemark(match.sport, match.matchId), Loaded, "remark");
  const info = remark.data ?? nothing;
  // Needs the facts of the match: the tab may be drawn only once match.facts is there, or reading
  // its sides throws.
  const teams = teamsOf(info, match.sport, match.facts!.sides);
  const neutral = splitInfoLines(info.neutrality);
  // One team is enough: with no injuries on the left and two on the right it is true. The cards
  // themselves leave out the team without lines.
  const some = (linesOf: (team: TeamInfo) => readonly unknown[]) =>
    teams.some((team) => linesOf(team).length > 0);
  // Conditions that fail leave false or "" in the list, and the filter takes them out, so that
  // cards.length counts real cards. Neutral lines don't bring up the first card by themselves;
  // they need a favourable or unfavourable line of a team. The keys are there because the cards
  // stand in an array.
  const cards = [
    some(({ favourable, unfavourable }) => [...favourable, ...unfavourable]) && (
      <MatchInfoItemListView key="favourable" teams={teams} neutral={neutral} />
    ),
    (some(({ injuries }) => injuries) || info.injuryAnalysis) && (
      <InjuryAnalysisCard key="injuries" teams={teams} analysis={info.injuryAnalysis} />
    ),
    info.matchData && <MatchInfoTextItem key="data" text={info.matchData} />,
    info.matchForecast && <MatchInfoTeamTextItem key="forecast" text={info.matchForecast} teams={teams} />,
    some(({ news }) => news) && <MatchInfoTwoTeamLists key="strength" teams={teams} />,
  ].filter(Boolean);
  return (
    <CurrentPart of={[remark]} isLive={false}>
      <TabFrame
        state={stateOfParts([remark], cards.length > 0)}
        refresher={remark.refresher}
        onRetry={() => remark.startOver()}
        banner={MarketingPositionTag.matchInfomationPage}
      >
        {cards}
      </TabFrame>
    </CurrentPart>
  );
}
