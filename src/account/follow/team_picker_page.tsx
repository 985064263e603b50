import { useRouteOf } from "../../core/navigation/page_opener.ts";
import { useController } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { openTeamPicker } from "../../pages/account_pages.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import type { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import type { FollowLeagueModel } from "./follow_models.ts";
import { FollowRow } from "./follow_row.tsx";
import { TeamFollows } from "./follows.ts";
import { TeamPickerController } from "./team_picker_controller.ts";
import styles from "./team_picker_page.module.css";
import { useFollowChangesAsAnswer } from "./use_follow_changes_as_answer.ts";

/** Lets the user follow teams, league by league. */
export function TeamPickerPage() {
  useFollowChangesAsAnswer(useRouteOf(openTeamPicker));
  const { leagues, tabs } = useController(TeamPickerController, () => new TeamPickerController());
  return (
    <PlainPage title="关注球队" background="var(--surface)" scrolls={false}>
      <LoadedView of={leagues} emptyText="暂无球队">
        {(leagues) => (
          <div className={styles.leagues}>
            <LeagueTabs tabs={tabs} leagues={leagues} />
            <TabPages controller={tabs}>
              {leagues.map(({ leagueId, teamList }) => (
                <ScrollArea key={leagueId}>
                  {teamList.map((team) => (
                    <FollowRow key={team.id} item={team} kind="team" />
                  ))}
                </ScrollArea>
              ))}
            </TabPages>
          </div>
        )}
      </LoadedView>
    </PlainPage>
  );
}

const followedIn = ({ teamList }: FollowLeagueModel): number =>
  teamList.filter(({ id, focus }) => TeamFollows.has(id, focus)).length;

interface LeagueTabsProps {
  tabs: TabController;
  leagues: readonly FollowLeagueModel[];
}

function LeagueTabs({ tabs, leagues }: LeagueTabsProps) {
  useEmitter(tabs.changes, () => tabs.index);
  useEmitter(TeamFollows.changes, () => leagues.map(followedIn).join());
  return (
    <div className={styles.tabs} role="tablist" aria-orientation="vertical">
      {leagues.map((league, index) => {
        const { leagueId, leagueName } = league;
        const followed = followedIn(league);
        return (
          <button
            key={leagueId}
            type="button"
            {...tabs.tabAttributes(index)}
            className={styles.tab}
            onClick={() => tabs.select(index)}
          >
            {leagueName}
            {followed > 0 && `(${followed})`}
          </button>
        );
      })}
    </div>
  );
}
