/*
 * Draws the ranked experts of a league and, next to them, the distribution that the AI controller
 * holds for the match. Both cards take what they show from the section's controller, which decides
 * how many experts fit. Taps lead on to one expert or to the experts of the whole league.
 */
import type { ExpertRankItemModel } from "../../../expert/rank/rank_api.ts";
import { openExpert, openLeagueExperts } from "../../../pages/expert_pages.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../../ui/images/logo_images.tsx";
import type { MatchExpertRankTabController } from "./match_expert_rank_controller.ts";
import styles from "./match_expert_rank_section.module.css";
import { MatchAiPlanSection } from "./plan_distribution_section.tsx";

/** The two cards above the plans for a football match, side by side. */
export function MatchExpertRankTabView({ section }: { section: MatchExpertRankTabController }) {
  // The getter cuts the list to three experts when there is a plan module and to five without one,
  // so both cards have to be drawn from the same state.
  const { experts, ai } = section;
  const showsRanking = experts.length > 0;
  // This also happens while both are still loading, when the plans below are already there to
  // read.
  if (!showsRanking && !ai.planModule) return null;
  return (
    <div className={styles.section}>
      {showsRanking && <MatchExpertRankCard section={section} />}
      {ai.planModule && <MatchAiPlanSection module={ai.planModule} ai={ai} isCompact={showsRanking} />}
    </div>
  );
}

function MatchExpertRankCard({ section }: { section: MatchExpertRankTabController }) {
  // leagueId is 0 as long as the head names no league.
  const { match, leagueId, experts } = section;
  const name = match.facts!.league;
  const sportsId = match.sport;
  return (
    <section className={styles.ranking}>
      <header className={styles.header}>
        <h3>{name}赛事榜</h3>
        <button
          type="button"
          className={styles.more}
          onClick={() => openLeagueExperts({ name, sportsId, leaguesId: leagueId })}
        >
          更多
          <AppImage src="assets/images/common/arrow/data_arrow_right.png" width={10} />
        </button>
      </header>
      <div className={styles.experts}>
        {experts.map((expert, index) => (
          <RankedExpert
            // biome-ignore lint/suspicious/noArrayIndexKey: a row is a place in the ranking
            key={index}
            expert={expert}
            onOpen={() => openExpert({ expertId: expert.expertId, sportsId })}
          />
        ))}
      </div>
    </section>
  );
}

/**
 * The row knows its expert but not the sport, so the card hands it the finished action.
 */
const RankedExpert = ({ expert, onOpen }: { expert: ExpertRankItemModel; onOpen: () => void }) => (
  <button type="button" className={styles.expert} onClick={onOpen}>
    <ExpertAvatarImage src={expert.userLogo} diameter={40} />
    <span className={styles.name}>{expert.userName}</span>
    <span className={styles.value}>{expert.value}</span>
  </button>
);
