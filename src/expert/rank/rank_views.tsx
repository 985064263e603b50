/*
 * Holds the pieces that ranking pages are put together from: the bar of options with the on-sale
 * switch, the league chips, the row of an expert, and the small follow button and sale tag that
 * the podium uses too. They read the controller they are given and call its methods on a tap, so
 * the choice itself is kept there and not in the views.
 */
import { FollowButton } from "../../account/follow/follow_button.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { LivingIcon } from "../../ui/images/living_icon.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { useSelectedInSight } from "../../ui/tabs/use_selected_in_sight.ts";
import { ExpertLive } from "../badges/live_badge.tsx";
import type { ExpertRankController } from "./expert_rank_controller.ts";
import type { ExpertRankItemModel } from "./rank_api.ts";
import styles from "./rank_views.module.css";

/**
 * An option counts as chosen by identity, so `selectedOption` has to be one of the objects in
 * `kind.options`; a copy with the same value would leave every segment unchecked.
 */
export const ExpertRankOnSaleFilter = ({ ranking }: { ranking: ExpertRankController }) => (
  <header className={styles.header}>
    <div className={styles.options} role="radiogroup" aria-label="排序">
      {ranking.kind.options.map((option) => (
        // biome-ignore lint/a11y/useSemanticElements: a segment is tapped like a button
        <button
          key={option.value}
          type="button"
          role="radio"
          aria-checked={option === ranking.selectedOption}
          onClick={() => ranking.selectOption(option)}
        >
          {option.label}
        </button>
      ))}
    </div>
    <button
      type="button"
      className={styles.on_sale}
      aria-pressed={ranking.onSaleOnly}
      onClick={() => ranking.toggleOnSale()}
    >
      <AppImage
        src={`assets/images/expert/expert_rank_check_${ranking.onSaleOnly ? "selected" : "unselected"}.png`}
        width={14}
      />
      在售
    </button>
  </header>
);

/**
 * Leagues are compared by id, unlike the options above, so another object for the same league
 * still marks its chip.
 */
export function RankLeagueChipBar({ ranking }: { ranking: ExpertRankController }) {
  // This is -1 when no league is selected or the selected one is not in the list. No index equals
  // -1, so no chip is checked then.
  const selected = ranking.leagues.findIndex(({ id }) => id === ranking.selectedLeague?.id);
  return (
    <div ref={useSelectedInSight(selected)} className={styles.leagues} role="radiogroup" aria-label="赛事">
      {ranking.leagues.map((league, index) => (
        // biome-ignore lint/a11y/useSemanticElements: a chip is tapped like a button
        <button
          key={league.id}
          type="button"
          role="radio"
          aria-checked={index === selected}
          onClick={() => ranking.selectLeague(league)}
        >
          <span>{league.name}</span>
        </button>
      ))}
    </div>
  );
}

/**
 * Shared by the podium and the rows, which show the same expert in two shapes.
 */
export interface RankedExpertProps {
  /** From 1. */
  place: number;
  expert: ExpertRankItemModel;
  /**
   * Needed for the tap that opens the expert.
   */
  ranking: ExpertRankController;
}

/**
 * The row does not work out its place; the card passes it, starting from 4. The follow button is a
 * sibling of the large button, so following does not also open the expert. The second line is left
 * out when `value` has no text.
 */
export const ExpertRankRow = ({ place, expert, ranking }: RankedExpertProps) => (
  <div className={styles.row}>
    <button type="button" className={styles.who} onClick={() => ranking.openExpert(expert)}>
      <span className={styles.place}>{place}</span>
      <ExpertAvatarImage src={expert.userLogo} diameter={38} />
      <span className={styles.about}>
        <span className={styles.first_line}>
          <span className={styles.name}>{expert.userName}</span>
          <OnSaleTag count={expert.cnt} />
          {expert.live === ExpertLive.onAir && (
            <LivingIcon src="assets/images/common/live_gif.gif" width={15} alt="直播中" />
          )}
        </span>
        {expert.value !== "" && <span className={styles.value}>{expert.value}</span>}
      </span>
      <span className={styles.figure}>
        {expert.show1}
        <small>{expert.show2}</small>
      </span>
    </button>
    <RankFollowButton expert={expert} />
  </div>
);

/**
 * `recorded` is the mark as it came with the ranking, 1 for followed.
 */
export const RankFollowButton = ({ expert }: { expert: ExpertRankItemModel }) => (
  <FollowButton id={expert.expertId} recorded={expert.isFocus} name={expert.userName} small />
);

/**
 * The comparison turns 0 into false, which React leaves out; `count && …` would print the 0.
 */
export const OnSaleTag = ({ count }: { count: number }) =>
  count > 0 && <span className={styles.sale_tag}>在售{count}</span>;
