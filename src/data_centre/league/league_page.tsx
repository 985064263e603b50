/*
 * Draws one league as a bar of tabs with a season choice, above the pages of the chosen season.
 * Both sports use the same frame and pass it a function that builds the pages for a season. The
 * tab controller and the season live in the frame, so choosing a season calls that function again
 * and rebuilds the pages. The pages must come in the order of `leagueTabs`, because tab and page
 * are matched by index.
 */
import { type ReactNode, useState } from "react";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { type LeagueModel, seasonIdOf } from "./league_channels.ts";
import styles from "./league_page.module.css";
import { LeagueDataTabBar, leagueTabs } from "./league_tab_bar.tsx";
import { BasketballScheduleTabView } from "./schedule/basketball_schedule_tab.tsx";
import { LeagueScheduleTabView } from "./schedule/football_schedule_tab.tsx";
import { BasketballStandingTabView } from "./standings/basketball_standings_tab.tsx";
import { LeagueStandingTabView } from "./standings/football_standings_tab.tsx";
import { LeaguePlayerStatsTabView, LeagueTeamStatsTabView } from "./statistics/statistics_tab.tsx";

/** A football league: `tab` names what is shown first. */
export const FootballLeaguePage = ({ league, tab }: { league: LeagueModel; tab: string }) => (
  <LeaguePage
    league={league}
    firstTab={Math.max(
      0,
      leagueTabs.findIndex(({ key }) => key === tab),
    )}
  >
    {(season) => [
      <LeagueStandingTabView key="standing" league={league} season={season} />,
      <LeagueScheduleTabView key="schedule" league={league} season={season} />,
      ...statisticsOf(MatchSportsType.football, league, season),
    ]}
  </LeaguePage>
);

export const BasketballLeaguePage = ({ league }: { league: LeagueModel }) => (
  <LeaguePage league={league}>
    {(season) => {
      // Basketball standings and schedules are requested by id, so the season's name is translated
      // once for both.
      const seasonId = seasonIdOf(league, season);
      return [
        <BasketballStandingTabView key="standing" leagueId={league.leagueId} seasonId={seasonId} />,
        <BasketballScheduleTabView key="schedule" leagueId={league.leagueId} seasonId={seasonId} />,
        ...statisticsOf(MatchSportsType.basketball, league, season),
      ];
    }}
  </LeaguePage>
);

/**
 * These are the last two pages for either sport, matching the "player" and "team" entries that end
 * `leagueTabs`.
 */
function statisticsOf(sport: MatchSportsType, league: LeagueModel, season: string) {
  // Carries both the name and the id of the season, so the statistics tabs take the same props for
  // either sport.
  const scope = { sport, leagueId: league.leagueId, season, seasonId: seasonIdOf(league, season) };
  return [
    <LeaguePlayerStatsTabView key="player" {...scope} />,
    <LeagueTeamStatsTabView key="team" {...scope} />,
  ];
}

interface LeaguePageProps {
  league: LeagueModel;
  /**
   * An index into `leagueTabs`. The football page finds it by key: "schedule" gives 1, and an
   * unknown key gives -1, which is raised to 0.
   */
  firstTab?: number;
  /** The pages of the tabs for a season. */
  children: (season: string) => ReactNode;
}

function LeaguePage({ league: { seasonList }, firstTab = 0, children }: LeaguePageProps) {
  // Made once per mounted page, so the chosen tab survives a change of season, and a later change
  // of `firstTab` has no effect.
  const [tabs] = useState(() => new TabController(leagueTabs.length, firstTab));
  // Starts with the newest season, or an empty string for a league without any. As the key of
  // `TabPages` it makes React mount new pages for another season instead of reusing the old ones.
  const [season, setSeason] = useState(seasonList[0] ?? "");
  return (
    <div className={styles.page}>
      <LeagueDataTabBar tabs={tabs} seasons={seasonList} season={season} onSeason={setSeason} />
      <TabPages key={season} controller={tabs} isLocked keep="visited">
        {children(season)}
      </TabPages>
    </div>
  );
}
