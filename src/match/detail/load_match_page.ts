import type { MatchSportsType } from "../../core/match_sports_type.ts";
import { precacheImages } from "../../ui/images/precache_images.ts";
import { prepareFirstTabs } from "./match_detail_tabs.tsx";

/** What its head shows, whatever match it is. */
const picturesOfHead = [
  "assets/images/match/common/match_home_bg.png",
  "assets/images/match/common/match_focus_white.png",
  "assets/images/match/common/match_animation_living.png",
  "assets/images/match/common/match_video_living.png",
  "assets/images/common/placeholder/placeholder_match_logo.png",
];

/** Fetches the page of a match, and what it opens with: at a tap nothing of it has to be fetched any more. */
export async function loadMatchPage(sport: MatchSportsType) {
  const { MatchDetailPage } = await import("./match_detail_page.tsx");
  prepareFirstTabs(sport);
  void precacheImages(picturesOfHead);
  return MatchDetailPage;
}
