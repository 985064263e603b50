/*
 * Holds two pages about an expert's leagues: one lists them, and a tap there opens the other with
 * the plans for that league. The expert and the league travel together as one set of arguments, so
 * the second page can draw its rank row without loading it.
 */
import { openLeaguePlans } from "../../../pages/expert_pages.ts";
import { PlainPage } from "../../../ui/bars/plain_page.tsx";
import { LoadedPagesView } from "../../../ui/page_states/page_state_view.tsx";
import { useLoadedPages } from "../../../ui/page_states/use_loaded.ts";
import { PlanCard } from "../../plans/cards/plan_card.tsx";
import { fetchGoodLeagues, fetchLeaguePlans } from "./expert_home_api.ts";
import styles from "./good_league_pages.module.css";
import {
  type ExpertInBrief,
  ExpertLeagueRankRow,
  ExpertPageView,
  type LeagueOfExpert,
} from "./league_record_views.tsx";

/** All leagues that an expert knows well. */
export function ExpertGoodLeaguePage(expert: ExpertInBrief) {
  // The fetch takes no page number, so there is no second page to ask for; the infinite page size
  // goes with that.
  const leagues = useLoadedPages(() => fetchGoodLeagues(expert.expertId), {
    rowKey: ({ leagueId }) => leagueId,
    pageSize: Number.POSITIVE_INFINITY,
  });
  return (
    <PlainPage title={`${expert.userName}擅长联赛`} scrolls={false}>
      <LoadedPagesView of={leagues} className={styles.list}>
        {(league) => (
          <div className={styles.row}>
            <ExpertPageView league={league} onTap={() => openLeaguePlans({ ...expert, ...league })} />
          </div>
        )}
      </LoadedPagesView>
    </PlainPage>
  );
}

/** What an expert has written about one league. */
export function ExpertLeaguePlansPage(record: LeagueOfExpert) {
  // All three narrow the request, while the whole record goes to the rank row.
  const { expertId, leagueId, sportsId } = record;
  const plans = useLoadedPages((page) => fetchLeaguePlans({ expertId, leagueId, sportsId }, page), {
    rowKey: ({ planId }) => planId,
  });
  // Each card is given a reload of this list to run after navigation, so that its rows can catch
  // up with what happened there.
  return (
    <PlainPage title="擅长联赛" scrolls={false}>
      <ExpertLeagueRankRow record={record} />
      <LoadedPagesView of={plans} className={styles.list} noMoreText="没有更多内容了">
        {(plan) => (
          <div className={styles.row}>
            <PlanCard plan={plan} expertPageMode awaitNavigation afterNavigate={() => plans.reload()} />
          </div>
        )}
      </LoadedPagesView>
    </PlainPage>
  );
}
