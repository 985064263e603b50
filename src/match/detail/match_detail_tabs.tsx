import { MatchSportsType } from "../../core/match_sports_type.ts";
import { onDemand, type ViewOnDemand } from "../../kit/on_demand.tsx";
import type { MatchHeadModel } from "../../live/room/match_head.ts";
import { MatchTabId } from "../../pages/match_pages.ts";
import type { MatchDetailController } from "./match_detail_controller.ts";

/** What every tab is given: the controller of its page knows the match, its head and its live rooms. */
export interface MatchTabProps {
  match: MatchDetailController;
}

type TabView = ViewOnDemand<MatchTabProps>;

export interface MatchTab {
  id: number;
  title: string;
  view: TabView;
}

interface TabOfSports {
  id: number;
  title: string;
  isOffered: (head: MatchHeadModel) => boolean;
  /** The file of a tab comes when the user first sees it. A sport without a view has no such tab. */
  football?: TabView;
  basketball?: TabView;
}

const matchPlans: TabView = onDemand(() =>
  import("./plans/match_plans_tab.tsx").then((file) => file.MatchPlansTab),
);

const matchAi: TabView = onDemand(() => import("./ai/match_ai_tab.tsx").then((file) => file.MatchAiTab));

const matchInfo: TabView = onDemand(() =>
  import("./info/match_info_tab.tsx").then((file) => file.MatchInfoTab),
);

/** Every tab of a match, in the order in which they stand. */
const tabs: readonly TabOfSports[] = [
  {
    id: MatchTabId.live,
    title: "直播",
    isOffered: ({ live }) => live,
    football: onDemand(() => import("./live/football_live_tab.tsx").then((file) => file.FootballLiveTab)),
    basketball: onDemand(() =>
      import("./live/basketball_live_tab.tsx").then((file) => file.BasketballLiveTab),
    ),
  },
  {
    id: 102,
    title: "阵容",
    isOffered: ({ lineup }) => lineup,
    football: onDemand(() =>
      import("./lineup/football_lineup_tab.tsx").then((file) => file.FootballLineupTab),
    ),
  },
  {
    id: 102,
    title: "统计",
    isOffered: ({ lineup }) => lineup,
    basketball: onDemand(() =>
      import("./statistics/basketball_statistics_tab.tsx").then((file) => file.BasketballStatisticsTab),
    ),
  },
  {
    id: 103,
    title: "伤禁",
    isOffered: ({ injure }) => injure,
    football: onDemand(() =>
      import("./injury/football_injury_tab.tsx").then((file) => file.FootballInjuryTab),
    ),
    basketball: onDemand(() =>
      import("./injury/basketball_injury_tab.tsx").then((file) => file.BasketballInjuryTab),
    ),
  },
  {
    id: 105,
    title: "方案",
    isOffered: ({ plan, planCnt }) => plan && planCnt > 0,
    football: matchPlans,
    basketball: matchPlans,
  },
  { id: 107, title: "模型", isOffered: ({ ai }) => ai, football: matchAi, basketball: matchAi },
  {
    id: MatchTabId.data,
    title: "数据",
    isOffered: ({ data }) => data,
    football: onDemand(() =>
      import("./analysis/football_analysis_tab.tsx").then((file) => file.FootballAnalysisTab),
    ),
  },
  { id: 106, title: "情报", isOffered: ({ info }) => info, football: matchInfo, basketball: matchInfo },
];

const viewFor = (sport: MatchSportsType, { football, basketball }: TabOfSports) =>
  sport === MatchSportsType.football ? football : basketball;

export const matchTabsOf = (sport: MatchSportsType, head: MatchHeadModel): MatchTab[] =>
  tabs.flatMap((tab) => {
    const view = viewFor(sport, tab);
    return view && tab.isOffered(head) ? [{ id: tab.id, title: tab.title, view }] : [];
  });

/** The tabs on which matches open, their live tab or the data: their files come before the user taps on one. */
export function prepareFirstTabs(sport: MatchSportsType): void {
  for (const tab of tabs)
    if (tab.id === MatchTabId.live || tab.id === MatchTabId.data) void viewFor(sport, tab)?.prepare();
}
