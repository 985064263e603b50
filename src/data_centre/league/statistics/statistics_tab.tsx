/*
 * Loads what a league counts for its players or teams, then shows a menu of it with one ranking
 * for each entry. The two exported tabs differ in whom they ask for, the text for an empty list
 * and the table they draw, which they pass down as a function of the option's key. Loading has two
 * steps: the options first, then each ranking by its own table. The menu and the pages share one
 * TabController, so a tap in the one turns the other.
 */
import { type ReactNode, useState } from "react";
import { useEmitter } from "../../../kit/use_emitter.ts";
import { ScrollArea } from "../../../ui/lists/scroll_area.tsx";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { useLoaded } from "../../../ui/page_states/use_loaded.ts";
import { TabController } from "../../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../../ui/tabs/tab_pages.tsx";
import { PlayerRankTable, TeamRankTable } from "./rank_tables.tsx";
import {
  fetchPlayerRanking,
  fetchStatisticsOptions,
  fetchTeamRanking,
  type LeagueStructItemModel,
  type StatisticsScope,
} from "./statistics_api.ts";
import styles from "./statistics_tab.module.css";

/**
 * The scope is the props themselves. The key is needed because Rankings calls the function in a
 * loop and hands over a list of tables.
 */
export const LeaguePlayerStatsTabView = (scope: StatisticsScope) => (
  <StatisticsTab scope={scope} who="player" emptyText="暂无球员">
    {(option) => <PlayerRankTable key={option} fetch={() => fetchPlayerRanking(scope, option)} />}
  </StatisticsTab>
);

export const LeagueTeamStatsTabView = (scope: StatisticsScope) => (
  <StatisticsTab scope={scope} who="team" emptyText="暂无球队">
    {(option) => <TeamRankTable key={option} fetch={() => fetchTeamRanking(scope, option)} />}
  </StatisticsTab>
);

interface StatisticsTabProps {
  scope: StatisticsScope;
  /**
   * Also becomes part of the request's path, as in "playerStruct", so the words can't be changed
   * freely.
   */
  who: "player" | "team";
  emptyText: string;
  /** The ranking of an option. */
  children: (option: number) => ReactNode;
}

function StatisticsTab({ scope, who, emptyText, children }: StatisticsTabProps) {
  const loaded = useLoaded(() => fetchStatisticsOptions(scope, who));
  // Once the options are there the outer refresher is withdrawn, because each table brings one of
  // its own.
  return (
    <PageStateView
      state={loaded.state}
      emptyText={emptyText}
      refresher={loaded.state === LoadingState.success ? undefined : loaded.refresher}
      onRetry={() => loaded.startOver()}
    >
      {loaded.data && <Rankings options={loaded.data}>{children}</Rankings>}
    </PageStateView>
  );
}

interface RankingsProps extends Pick<StatisticsTabProps, "children"> {
  options: readonly LeagueStructItemModel[];
}

/** What is counted in a league stands in a menu on the left, the ranking beside it. */
function Rankings({ options, children }: RankingsProps) {
  // Created on the first render alone, so the chosen tab survives later ones. The number of tabs
  // is fixed with it; a list of another length needs a new mount.
  const [tabs] = useState(() => new TabController(options.length));
  // The controller keeps its index outside of React's state, so the menu needs this subscription
  // to mark the new tab after a tap.
  useEmitter(tabs.changes, () => tabs.index);
  // A button and its page belong together by position, not by key: options with the keys 4 and 9
  // are tabs 0 and 1. Both loops must keep the same order.
  return (
    <div className={styles.tab}>
      <div className={styles.menu}>
        <ScrollArea>
          <div role="tablist">
            {options.map(({ key, value }, index) => (
              <button
                key={key}
                type="button"
                {...tabs.tabAttributes(index)}
                className={styles.option}
                onClick={() => tabs.select(index)}
              >
                {value}
              </button>
            ))}
          </div>
        </ScrollArea>
      </div>
      <div className={styles.pages}>
        <TabPages controller={tabs} isLocked keep="visited">
          {options.map(({ key }) => children(key))}
        </TabPages>
      </div>
    </div>
  );
}
