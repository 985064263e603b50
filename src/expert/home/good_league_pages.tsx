/*
 * Holds two pages about the leagues of an expert: the list of leagues, and the plans written about
 * one of them. A tap in the list merges the expert's fields with those of the league and opens the
 * second page with the result, so that page can draw its header without another request. The
 * leagues are fetched in one go, the plans page by page.
 */
import { openLeaguePlans } from "../../pages/expert_pages.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedPagesForUser } from "../../ui/page_states/loaded_pages_for_user.ts";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { useLoaded, useLoadedPages } from "../../ui/page_states/use_loaded.ts";
import { PlanCard } from "../plans/cards/plan_card.tsx";
import { plansFreshMs } from "../plans/plan_feed.ts";
import { CardList } from "./card_list.tsx";
import { fetchGoodLeagues, fetchLeaguePlans } from "./expert_home_api.ts";
import { leagueKey } from "./expert_home_models.ts";
import styles from "./good_league_pages.module.css";
import {
  type ExpertInBrief,
  ExpertLeagueRankRow,
  type LeagueOfExpert,
  LeagueRecordRow,
} from "./league_record_views.tsx";

/** All leagues that an expert knows well. */
export function ExpertGoodLeaguePage(expert: ExpertInBrief) {
  // The request needs just the id; the other fields of the expert serve the title and are passed
  // on with a tap.
  const loaded = useLoaded(() => fetchGoodLeagues(expert.expertId));
  return (
    <PlainPage title={`${expert.userName}擅长联赛`} scrolls={false}>
      <LoadedView of={loaded}>
        {(leagues) => (
          <div className={styles.leagues}>
            {leagues.map((league) => (
              <LeagueRecordRow
                key={leagueKey(league)}
                league={league}
                onTap={() => openLeaguePlans({ ...expert, ...league })}
              />
            ))}
          </div>
        )}
      </LoadedView>
    </PlainPage>
  );
}

/** What an expert has written about one league. */
export function ExpertLeaguePlansPage(record: LeagueOfExpert) {
  // These three identify the list for the server; the rest of the record is for the header row.
  const { expertId, leagueId, sportsId } = record;
  // The loader supplies the page number and tells rows apart by planId.
  const plans = useLoadedPages(
    (page) => fetchLeaguePlans({ expertId, leagueId, sportsId }, page),
    { rowKey: ({ planId }) => planId },
    LoadedPagesForUser,
  );
  // A record without a user name, such as one that carries little more than ids, gets no header
  // row, and the plans are shown all the same.
  return (
    <PlainPage title="擅长联赛" scrolls={false}>
      {record.userName !== "" && <ExpertLeagueRankRow record={record} />}
      <CurrentPart of={[plans]} isLive={false} freshMs={plansFreshMs}>
        <CardList of={plans}>{(plan) => <PlanCard plan={plan} expertPageMode />}</CardList>
      </CurrentPart>
    </PlainPage>
  );
}
