/*
 * Lays out one ranking as a card, with everything it shows taken from the ranking controller. The
 * filter, the league chips and the podium stand above the `PageStateView`, so the choices stay
 * within reach while the list below is loading, empty or failed. Changes go back to the controller
 * through its methods, and the card keeps no state of its own.
 */
import { AppImage } from "../../ui/images/app_image.tsx";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import { plansFreshMs } from "../plans/plan_feed.ts";
import type { ExpertRankController } from "./expert_rank_controller.ts";
import { ExpertRankPodium } from "./podium.tsx";
import styles from "./rank_card.module.css";
import { ExpertRankOnSaleFilter, ExpertRankRow, RankLeagueChipBar } from "./rank_views.tsx";

/** A ranking with its choices: the first three on a podium, the others in a list below. */
export function RankCard({ ranking }: { ranking: ExpertRankController }) {
  // `state` speaks for the list under the podium: with two experts on sale it is "empty" although
  // the podium has two. Rows in `rest` follow the podium, so index 0 is place 4.
  const { podium, rest, state } = ranking;
  return (
    <section className={styles.card}>
      <CurrentPart of={[ranking.loaded]} isLive={false} freshMs={plansFreshMs}>
        <ExpertRankOnSaleFilter ranking={ranking} />
        {ranking.leagues.length > 0 && <RankLeagueChipBar ranking={ranking} />}
        {podium.length > 0 && <ExpertRankPodium ranking={ranking} />}
        <PageStateView state={state} emptyView={<NoMore ranking={ranking} />} onRetry={() => ranking.retry()}>
          <ScrollArea className={styles.list}>
            {rest.map((expert, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a row is a place in the ranking
              <ExpertRankRow key={index} place={index + 4} expert={expert} ranking={ranking} />
            ))}
            <button type="button" className={styles.all} onClick={() => ranking.openSearch()}>
              查看全部专家
              <AppImage
                src="assets/images/expert/expert_rank_arrow_right.png"
                width={16}
                height={11}
                fit="contain"
              />
            </button>
          </ScrollArea>
        </PageStateView>
      </CurrentPart>
    </section>
  );
}

/**
 * The button is offered only while the on-sale filter hides somebody, since tapping it lifts that
 * filter.
 */
const NoMore = ({ ranking }: { ranking: ExpertRankController }) => (
  <PageEmptyView text="暂无更多专家">
    {ranking.hiddenCount > 0 && (
      <button type="button" className={styles.others} onClick={() => ranking.toggleOnSale()}>
        查看未在售的{ranking.hiddenCount}位专家
      </button>
    )}
  </PageEmptyView>
);
