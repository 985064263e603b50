/*
 * Shows who is missing from a football match. The names come with the line-up, so this tab sends
 * the same request as the line-up tab and uses only the suspended players of the reply.
 */
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { useLoaded } from "../../../ui/page_states/use_loaded.ts";
import { TitledCard } from "../cards/card.tsx";
import { TabFrame } from "../cards/tab_frame.tsx";
import { fetchMatchLineup } from "../lineup/lineup_models.ts";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { FootballInjuryListView } from "./football_injury_list.tsx";

/** Who can't play in a football match. */
export function FootballInjuryTab({ match }: MatchTabProps) {
  const lineup = useLoaded(() => fetchMatchLineup(match.matchId), Loaded, "injuries");
  // Undefined until there is data, which leaves the card out. The previous line-up is never used
  // here, even when this match's is still empty.
  const current = lineup.data?.current;
  return (
    <CurrentPart of={[lineup]} isLive={false}>
      <TabFrame state={lineup.state} refresher={lineup.refresher} onRetry={() => lineup.startOver()}>
        {current && (
          <TitledCard title="伤停信息" sides={match.facts?.sides}>
            <FootballInjuryListView lineup={current} />
          </TitledCard>
        )}
      </TabFrame>
    </CurrentPart>
  );
}
