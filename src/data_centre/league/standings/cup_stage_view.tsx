import { ScheduleMatchRow } from "../schedule/schedule_match_row.tsx";
import type { CupStage } from "./cup_stages.ts";

/** What there is of a stage: its tree, else its matches. */
export function CupStageView({ stage: { matches } }: { stage: CupStage }) {
  return matches.map((match, index) => <ScheduleMatchRow key={match.matchId || `${index}`} match={match} />);
}
