/*
 * Loads the injuries of one basketball match and shows them in a card inside the tab's frame. The
 * frame's state is worked out from the load together with hasInjuries, so a reply that names
 * nobody is told apart from one that does.
 */
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { useLoaded } from "../../../ui/page_states/use_loaded.ts";
import { TabFrame } from "../cards/tab_frame.tsx";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { hasInjuries, TwoTeamListView } from "./basketball_injury_card.tsx";
import { fetchBasketballInjuries } from "./basketball_injury_models.ts";

/** Who can't play in a basketball match. */
export function BasketballInjuryTab({ match }: MatchTabProps) {
  const injuries = useLoaded(() => fetchBasketballInjuries(match.matchId), Loaded, "injuries");
  const { data } = injuries;
  // The card is drawn only with data, and relies on match.facts being set by then.
  return (
    <CurrentPart of={[injuries]} isLive={false}>
      <TabFrame
        state={stateOfParts([injuries], hasInjuries(data))}
        refresher={injuries.refresher}
        onRetry={() => injuries.startOver()}
        emptyText="暂无伤禁"
      >
        {data && <TwoTeamListView sides={match.facts!.sides} injuries={data} />}
      </TabFrame>
    </CurrentPart>
  );
}
