import type { ReactNode } from "react";
import { Controller } from "../../../kit/controller.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { ScrollArea } from "../../../ui/lists/scroll_area.tsx";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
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

class StatisticsController extends Controller {
  options = new TabController(0);
  readonly loaded: Loaded<LeagueStructItemModel[]>;

  constructor(scope: StatisticsScope, who: "player" | "team") {
    super();
    const fetch = () => fetchStatisticsOptions(scope, who);
    this.loaded = this.own(new Loaded(fetch, () => this.onLoaded()));
  }

  override onInit(): void {
    void this.loaded.load();
  }

  private onLoaded(): void {
    this.options = new TabController(this.loaded.data?.length ?? 0);
    this.own(this.options.changes.on(() => this.notify()));
    this.notify();
  }
}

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
  who: "player" | "team";
  emptyText: string;
  /** The ranking of an option. */
  children: (option: number) => ReactNode;
}

/** What is counted in a league stands in a menu on the left, the ranking beside it. */
function StatisticsTab({ scope, who, emptyText, children }: StatisticsTabProps) {
  const { sport, leagueId, season } = scope;
  const { loaded, options } = useController(
    StatisticsController,
    () => new StatisticsController(scope, who),
    {
      tag: `${who}_${sport}_${leagueId}_${season}`,
    },
  );
  const shown = loaded.data ?? [];
  return (
    <PageStateView
      state={loaded.state}
      emptyText={emptyText}
      refresher={loaded.state === LoadingState.success ? undefined : loaded.refresher}
      onRetry={() => loaded.startOver()}
    >
      <div className={styles.tab}>
        <div className={styles.menu}>
          <ScrollArea>
            <div role="tablist">
              {shown.map(({ key, value }, index) => (
                <button
                  key={key}
                  type="button"
                  {...options.tabAttributes(index)}
                  className={styles.option}
                  onClick={() => options.select(index)}
                >
                  {value}
                </button>
              ))}
            </div>
          </ScrollArea>
        </div>
        <div className={styles.pages}>
          <TabPages controller={options} isLocked keep="visited">
            {shown.map(({ key }) => children(key))}
          </TabPages>
        </div>
      </div>
    </PageStateView>
  );
}
