import { memo } from "react";
import { useRouteOf } from "../../../core/navigation/page_opener.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { PlainPage } from "../../../ui/bars/plain_page.tsx";
import { ScrollArea } from "../../../ui/lists/scroll_area.tsx";
import { LoadingStateView, PageEmptyView } from "../../../ui/page_states/state_views.tsx";
import { AppTabBar } from "../../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../../ui/tabs/rounded_tab_indicator.tsx";
import { TabPages } from "../../../ui/tabs/tab_pages.tsx";
import { matchSports } from "../match_sports.ts";
import { IndexList } from "./index_list.tsx";
import { LeagueFilterController } from "./league_filter_controller.ts";
import styles from "./league_filter_page.module.css";
import type { FilterLeague } from "./league_kinds.ts";
import { type LeagueFilterArguments, openFootballFilter } from "./open_league_filter.ts";

const label = { color: "var(--text_secondary)", fontSize: 14 };
const selectedLabel = { color: "var(--brand)", fontSize: 14, fontWeight: 500 };

/** Lets the user pick the leagues of a match list, and answers with the filter. */
export function LeagueFilterPage(list: LeagueFilterArguments) {
  const route = useRouteOf(openFootballFilter);
  const controller = useController(
    LeagueFilterController,
    () => new LeagueFilterController(matchSports.find(({ id }) => id === list.sportsId)!, list),
  );
  return (
    <PlainPage title="赛事筛选" scrolls={false}>
      <AppTabBar
        controller={controller.tabs}
        tabs={controller.kinds.map(({ title }) => title)}
        align="fill"
        labelStyle={label}
        selectedLabelStyle={selectedLabel}
        indicator={<RoundedTabIndicator width={13} thickness={3} />}
        className={styles.tabs}
      />
      {controller.loadState === "loading" ? (
        <LoadingStateView />
      ) : (
        <TabPages controller={controller.tabs}>
          {controller.kinds.map(({ title }, index) => (
            <LeagueTab key={title} controller={controller} index={index} />
          ))}
        </TabPages>
      )}
      <BottomBar controller={controller} onConfirm={() => route.close(controller.answer)} />
    </PlainPage>
  );
}

interface LeagueTabProps {
  controller: LeagueFilterController;
  index: number;
}

/** The first tab has an index, the others are short. */
function LeagueTab({ controller, index }: LeagueTabProps) {
  const leagues = controller.leaguesOn(index);
  const chips = (leagues: readonly FilterLeague[]) => (
    <div className={styles.chips}>
      {leagues.map((league) => (
        <LeagueChip
          key={league.id}
          controller={controller}
          league={league}
          isSelected={controller.isSelected(league)}
        />
      ))}
    </div>
  );
  if (leagues.length === 0) return <PageEmptyView text="暂无赛事" />;
  if (index > 0) return <ScrollArea className={styles.grid}>{chips(leagues)}</ScrollArea>;
  return (
    <IndexList
      sections={controller.groups.map((group) => ({ ...group, content: chips(group.leagues) }))}
      onTouched={() => controller.keepGroups()}
    />
  );
}

interface LeagueChipProps {
  controller: LeagueFilterController;
  league: FilterLeague;
  isSelected: boolean;
}

/** A tap redraws one of them, not all. */
const LeagueChip = memo(({ controller, league, isSelected }: LeagueChipProps) => (
  <button
    type="button"
    className={styles.chip}
    aria-pressed={isSelected}
    onClick={() => controller.toggleLeague(league)}
  >
    <span>{league.name}</span>
    {league.matches.length}场
  </button>
));

function BottomBar({ controller, onConfirm }: { controller: LeagueFilterController; onConfirm: () => void }) {
  return (
    <fieldset className={styles.bottom} disabled={controller.loadState !== "success"}>
      <button type="button" aria-pressed={controller.isLevelOne} onClick={() => controller.selectLevelOne()}>
        一级
      </button>
      <button type="button" onClick={() => controller.selectAll()}>
        全选
      </button>
      <button type="button" onClick={() => controller.invertSelection()}>
        反选
      </button>
      <p>
        隐藏<b>{controller.hiddenCount}</b>场
      </p>
      <button type="button" className={styles.confirm} onClick={onConfirm}>
        确认
      </button>
    </fieldset>
  );
}
