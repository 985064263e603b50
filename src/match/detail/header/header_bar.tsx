/*
 * Draws the bar at the top of a match page, with the back button, two titles in one place and the
 * star to follow the match. MatchHeaderBar makes both titles from the facts, and MatchTitle shows
 * one of them by the controller's showLeagueTitle. The star works apart from this, with its state
 * and its toggle from useMatchFollow.
 */
import { type ReactNode, useDeferredValue } from "react";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { useView } from "../../../kit/use_controller.tsx";
import { BackArrowButton } from "../../../ui/bars/back_arrow_button.tsx";
import { BarAction } from "../../../ui/bars/bar_action.tsx";
import { MovingPart } from "../../../ui/collapsing/collapsing_head.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { useMatchFollow } from "../../list/match_follow_service.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import type { MatchFacts } from "../match_facts.ts";
import styles from "./header_bar.module.css";
import { BasketballHeaderTitle, FootballHeaderTitle, MatchHeaderLeagueTitle } from "./header_titles.tsx";

interface MatchHeaderBarProps {
  match: MatchDetailController;
  facts: MatchFacts;
}

/** What stays of the head: the way back, a title and the star. */
export function MatchHeaderBar({ match, facts }: MatchHeaderBarProps) {
  const ScoreTitle = match.sport === MatchSportsType.football ? FootballHeaderTitle : BasketballHeaderTitle;
  return (
    <header className={styles.bar}>
      <MovingPart className={styles.shade} />
      <BackArrowButton />
      <MatchTitle
        match={match}
        league={<MatchHeaderLeagueTitle facts={facts} />}
        score={<ScoreTitle facts={facts} />}
      />
      <FollowStar sport={match.sport} id={facts.followId} />
    </header>
  );
}

interface MatchTitleProps {
  match: MatchDetailController;
  /**
   * Both titles come in as finished elements. When MatchTitle alone draws again, React meets the
   * same elements and skips what is in them; making them inside it would lose that.
   */
  league: ReactNode;
  score: ReactNode;
}

/** Both titles are there, so that nothing has to be drawn when they change under the finger. */
function MatchTitle({ match, league, score }: MatchTitleProps) {
  useView(match, "match_title");
  // False in the first drawing and true in a deferred one right after it. While the league title
  // shows, the score title is thus left out at first and added later; when the score title is the
  // one to show, it is drawn at once.
  const isPageDrawn = useDeferredValue(true, false);
  return (
    <div className={styles.titles}>
      <Title isShown={match.showLeagueTitle}>{league}</Title>
      {(isPageDrawn || !match.showLeagueTitle) && <Title isShown={!match.showLeagueTitle}>{score}</Title>}
    </div>
  );
}

/** Only texts and pictures: to make them inert the browser would paint them anew. */
const Title = ({ isShown, children }: { isShown: boolean; children: ReactNode }) => (
  <div className={styles.title} aria-hidden={!isShown}>
    {children}
  </div>
);

function FollowStar({ sport, id }: { sport: MatchSportsType; id: number }) {
  // The name of the picture depends on isFollowed: match_focus_selected_white.png when followed,
  // match_focus_white.png when not, so both must exist.
  const [isFollowed, toggle] = useMatchFollow(sport, id);
  return (
    <BarAction label="关注" isOn={isFollowed} onTap={toggle}>
      <AppImage
        src={`assets/images/match/common/match_focus_${isFollowed ? "selected_" : ""}white.png`}
        width={24}
      />
    </BarAction>
  );
}
