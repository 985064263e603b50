/*
 * Draws the star button of a listed match; one hook supplies both the followed state, which picks
 * the picture, and the click handler that turns it over.
 */
import type { MatchSportsType } from "../../../core/match_sports_type.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { useMatchFollow } from "../match_follow_service.ts";
import type { ListedMatch } from "../match_models.ts";
import styles from "./match_card.module.css";

interface MatchStarProps {
  sport: MatchSportsType;
  match: ListedMatch;
}

/** Follows the match, or ends that. */
export function MatchStar({ sport, match }: MatchStarProps) {
  const [isFollowed, toggle] = useMatchFollow(sport, match.id);
  // The label is the same in both states, so `aria-pressed` alone tells a screen reader which one
  // holds.
  return (
    <button
      type="button"
      className={styles.star}
      aria-label={`关注${match.homeName}的比赛`}
      aria-pressed={isFollowed}
      onClick={toggle}
    >
      <AppImage
        src={`assets/images/match/common/match_focus_${isFollowed ? "selected" : "normal"}.png`}
        width={20}
      />
    </button>
  );
}
