/*
 * Stacks the pitch, the substitutes and the missing players of one line-up. Which line-up that is,
 * the controller decides; the switch above the pitch changes it for all three parts at once.
 */
import { MarketingPositionTag } from "../../../core/config/marketing_position.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import { TitledCard } from "../cards/card.tsx";
import { TabFrame } from "../cards/tab_frame.tsx";
import { FootballInjuryListView, hasSuspended } from "../injury/football_injury_list.tsx";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { FootballLineupController } from "./football_lineup_controller.ts";
import { LineupBenchView } from "./lineup_bench.tsx";
import { LineupPitchView } from "./lineup_pitch.tsx";

/** Who plays in a football match, who may come on, and who is missing. */
export function FootballLineupTab({ match }: MatchTabProps) {
  const controller = useController(FootballLineupController, () => new FootballLineupController(match));
  const tab = useKeptCurrent(controller.current);
  // The last two are getters that follow the chosen session, so they are read again on each
  // render.
  const { lineup, refresher, shown, events } = controller;
  const sides = match.facts?.sides;
  // The cards don't depend on the pitch: substitutes are listed even when the starters don't fill
  // their formation. One player in either team is enough for a card.
  return (
    <TabFrame
      ref={tab}
      state={lineup.state}
      refresher={refresher}
      onRetry={() => controller.startOver()}
      banner={MarketingPositionTag.matchLineUpPage}
    >
      <LineupPitchView controller={controller} />
      {shown && shown.home.bench.length + shown.guest.bench.length > 0 && (
        <TitledCard title="替补阵容" sides={sides}>
          <LineupBenchView lineup={shown} events={events} />
        </TitledCard>
      )}
      {shown && hasSuspended(shown) && (
        <TitledCard title="伤停信息" sides={sides}>
          <FootballInjuryListView lineup={shown} isSpaced />
        </TitledCard>
      )}
    </TabFrame>
  );
}
