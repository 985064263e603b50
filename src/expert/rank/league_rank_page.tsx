/*
 * Shows the ranking of one given league in the same frame and card as the tabbed page, with a
 * controller that fetches its rows directly instead of first asking which leagues there are.
 */
import { useController } from "../../kit/use_controller.tsx";
import { LeagueExpertRankController } from "./expert_rank_controller.ts";
import { RankCard } from "./rank_card.tsx";
import { RankFrame } from "./rank_frame.tsx";
import { leagueRanking } from "./rank_kinds.ts";

interface MatchExpertRankRouteViewProps {
  /** Of the league. */
  name: string;
  sportsId: number;
  leaguesId: number;
}

/** The experts who know a league best. */
export function MatchExpertRankRouteView({ name, sportsId, leaguesId }: MatchExpertRankRouteViewProps) {
  // Both arguments are numbers, so the compiler wouldn't notice them swapped.
  const make = () => new LeagueExpertRankController(sportsId, leaguesId);
  return (
    <RankFrame title={<span style={{ fontWeight: 500 }}>{`${name}${leagueRanking.title}`}</span>}>
      <RankCard ranking={useController(LeagueExpertRankController, make)} />
    </RankFrame>
  );
}
