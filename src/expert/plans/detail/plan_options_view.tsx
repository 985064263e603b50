import { openMatch } from "../../../pages/match_pages.ts";
import { formatDateLabel, formatHourMinute } from "../../../ui/format/date_text.ts";
import { PlanMatchTeams } from "../cards/plan_match_teams.tsx";
import type { ExpertPlanModel, PlanMatchModel, PlanPickModel } from "../models/plan_models.ts";
import { sportMarks } from "../plan_match.ts";
import { PlanResultBadge } from "../plan_result_badge.tsx";
import { useAllowsPlanBadge } from "../plan_rules.ts";
import styles from "./plan_options_view.module.css";
import { PlayBlocks } from "./play_blocks.tsx";

/** The matches of a plan, each with the expert's picks. */
export function PlanOptionsView({ plan }: { plan: ExpertPlanModel }) {
  const isAllowed = useAllowsPlanBadge(plan);
  if (!isAllowed || plan.matchBries.length === 0) return null;
  return (
    <section className={styles.card}>
      {plan.matchBries.map((match, index) => (
        <MatchEntry
          // biome-ignore lint/suspicious/noArrayIndexKey: a plan may name a match twice
          key={index}
          plan={plan}
          match={match}
          pick={plan.itemShow[index]}
        />
      ))}
    </section>
  );
}

interface MatchEntryProps {
  plan: ExpertPlanModel;
  match: PlanMatchModel;
  pick: PlanPickModel | undefined;
}

function MatchEntry({ plan, match, pick }: MatchEntryProps) {
  const { matchId, sportsId, jcMatchNo, leagueName, matchTime, weatherCn } = match;
  const open = () => {
    if (matchId !== 0 && (sportsId === 1 || sportsId === 2)) void openMatch({ id: matchId, sportsId });
  };
  return (
    <div className={styles.entry}>
      <button type="button" className={styles.match} onClick={open}>
        <span className={styles.title}>
          <span>{sportMarks[sportsId]}</span>
          {jcMatchNo !== "" && <span>{jcMatchNo}</span>}
          <span className={styles.league}>{leagueName}</span>
          <span>
            {formatDateLabel(matchTime, "MM-dd")} {formatHourMinute(matchTime)}
          </span>
          <span className={styles.weather}>{weatherCn}</span>
        </span>
        <PlanMatchTeams match={match} />
        {pick && <PlayBlocks plan={plan} pick={pick} />}
        {pick && (
          <span className={styles.result}>
            <PlanResultBadge status={pick.status} />
          </span>
        )}
      </button>
      {match.reverse === 1 && (
        <p className={styles.reverse}>注：本场主客队与竞彩对阵相反，故主胜客胜与竞彩也相反。</p>
      )}
    </div>
  );
}
