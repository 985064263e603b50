/*
 * Draws the two sides of a room's match as one button that leads to the match's page. The sport
 * decides where names and logos are read from: football takes them from baseInfo, basketball from
 * the head itself. Both come back as a pair in display order, so the row needn't know the sport.
 */
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { openMatch } from "../../pages/match_pages.ts";
import { TeamLogoImage } from "../../ui/images/logo_images.tsx";
import styles from "./live_card_match_flag.module.css";
import type { LivePageController } from "./live_page_controller.ts";
import type { MatchHeadModel } from "./match_head.ts";

/** Which match the room is about, and the way there. */
export function LiveCardMatchFlag({ live, match }: { live: LivePageController; match: MatchHeadModel }) {
  const route = useRoute();
  const { sport } = live;
  const [first, second] =
    sport === MatchSportsType.basketball ? basketballSides(match) : footballSides(match);
  const goToMatch = () => {
    // The match's page lies below a room that was opened from it, so closing the room is enough;
    // opening the match would stack a second page.
    if (live.args.fromMatch) route.close();
    else void openMatch({ id: live.detail.matchId, sportsId: sport });
  };
  return (
    <button type="button" className={styles.row} onClick={goToMatch}>
      <TeamLogoImage src={first.logo} width={24} />
      <span className={styles.name}>{first.name}</span>
      <span className={styles.versus}>vs</span>
      <span className={styles.name}>{second.name}</span>
      <TeamLogoImage src={second.logo} width={24} />
    </button>
  );
}

interface Side {
  name: string;
  logo: string;
}

/**
 * Without baseInfo, names and logos become empty strings, and the row still stands.
 */
function footballSides({ baseInfo }: MatchHeadModel): [Side, Side] {
  const { homeName = "", homeLogo = "", guestName = "", guestLogo = "" } = baseInfo ?? {};
  return [
    { name: homeName, logo: homeLogo },
    { name: guestName, logo: guestLogo },
  ];
}

/** There the guests come first. */
const basketballSides = (match: MatchHeadModel): [Side, Side] => [
  { name: match.awayTeamName, logo: match.awayTeamLogo },
  { name: match.homeTeamName, logo: match.homeTeamLogo },
];
