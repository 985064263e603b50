/*
 * Shows the AI cards of a match on one tab. A single controller, made from the match id, feeds
 * both cards, and each appears only once its module is there. The frame shows the controller's
 * state, and its retry starts the modules over. The ref from useCurrentAi lets modules that were
 * loaded before be loaded again.
 */
import { useController } from "../../../kit/use_controller.tsx";
import { TabFrame } from "../cards/tab_frame.tsx";
import type { MatchTabProps } from "../match_detail_tabs.tsx";
import { MatchAdvantageModelCard } from "./advantage_model_card.tsx";
import { MatchAiController } from "./match_ai_controller.ts";
import { MatchPlanDistributionCard } from "./plan_distribution_card.tsx";
import { useCurrentAi } from "./use_current_ai.ts";

/** What a model has found about the match, and how the experts lean. */
export function MatchAiTab({ match }: MatchTabProps) {
  const ai = useController(MatchAiController, () => new MatchAiController(match.matchId));
  const { state, modules, advantageModule, planModule } = ai;
  return (
    <TabFrame
      ref={useCurrentAi(ai)}
      state={state}
      refresher={modules.refresher}
      onRetry={() => modules.startOver()}
    >
      {advantageModule && <MatchAdvantageModelCard module={advantageModule} ai={ai} />}
      {planModule && <MatchPlanDistributionCard module={planModule} ai={ai} sport={match.sport} />}
    </TabFrame>
  );
}
