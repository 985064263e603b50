/*
 * Shows the statistics of a basketball match as a column of cards. The controller loads each part
 * by itself; a card waits only for the load it is given, with a height of its own, and then draws
 * itself if there is something in it. The state of the whole tab comes from all the parts together
 * with whether any card has content.
 */
import { useController } from "../../../kit/use_controller.tsx";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import { AwaitedCard } from "../cards/awaited_card.tsx";
import { TabFrame } from "../cards/tab_frame.tsx";
import { hasInjuries, TwoTeamListView } from "../injury/basketball_injury_card.tsx";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { BasketballPlayerStatsView } from "./basketball_player_table.tsx";
import { BasketballKeyDataView, BasketballStatCompareView, hasLeaders } from "./basketball_stat_cards.tsx";
import { BasketballStatisticsController } from "./basketball_statistics_controller.ts";

/** A basketball match in numbers: its teams, their best, and everybody who played. */
export function BasketballStatisticsTab({ match }: MatchTabProps) {
  const controller = useController(
    BasketballStatisticsController,
    () => new BasketballStatisticsController(match),
  );
  // Hands the tab's element to the object that decides when to load anew, so this ref has to stay
  // on the frame.
  const tab = useKeptCurrent(controller.current);
  const { parts, refresher } = controller;
  // Before an answer, and after one without data, the lists are empty rather than null, so the
  // counts below need no checks.
  const statistics = controller.detail.data?.appMatchItems ?? [];
  const keyData = controller.keyData.data;
  const injuries = controller.injuries.data;
  const homeLines = controller.homeLines.data ?? [];
  const awayLines = controller.awayLines.data ?? [];
  // The match's facts must be there before this tab is drawn, or taking `sides` out of them
  // throws.
  const { sides } = match.facts!;
  // Lines of one team are enough. Injuries count too, so with them alone the player table appears
  // with its header and no rows.
  const hasPlayers = homeLines.length + awayLines.length > 0 || hasInjuries(injuries);
  // Has to name every condition that a card below is drawn under: content left out here wouldn't
  // count for the tab's state.
  const hasContent = statistics.length > 0 || hasLeaders(keyData) || hasPlayers;
  return (
    <TabFrame
      ref={tab}
      state={stateOfParts(parts, hasContent)}
      refresher={refresher}
      onRetry={() => controller.startOver()}
    >
      <AwaitedCard of={controller.detail} height={345}>
        {statistics.length > 0 && <BasketballStatCompareView sides={sides} statistics={statistics} />}
      </AwaitedCard>
      <AwaitedCard of={controller.keyData} height={209}>
        {hasLeaders(keyData) && <BasketballKeyDataView sides={sides} players={keyData} />}
      </AwaitedCard>
      <AwaitedCard of={controller.awayLines} height={547}>
        {hasPlayers && (
          <BasketballPlayerStatsView sides={sides} homeLines={homeLines} awayLines={awayLines} />
        )}
      </AwaitedCard>
      {hasInjuries(injuries) && <TwoTeamListView sides={sides} injuries={injuries} />}
    </TabFrame>
  );
}
