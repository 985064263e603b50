import { useController } from "../../kit/use_controller.tsx";
import { LoadedView } from "../../ui/page_states/page_state_view.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import styles from "./focus_page.module.css";
import { FocusRow } from "./focus_row.tsx";
import { MyFocusTeamController } from "./my_focus_controller.ts";

export function MyFocusTeams() {
  const controller = useController(MyFocusTeamController, () => new MyFocusTeamController());
  const pickTeams = () => controller.openTeamPicker();
  return (
    <LoadedView
      of={controller.teams}
      emptyView={
        <PageEmptyView text="暂无关注球队">
          <button type="button" className={styles.pick} onClick={pickTeams}>
            关注更多球队
          </button>
        </PageEmptyView>
      }
    >
      {(teams) => (
        <div className={styles.list}>
          {teams.map((team) => (
            <FocusRow key={team.id} item={team} kind="team" />
          ))}
          <button type="button" className={styles.more} onClick={pickTeams}>
            关注更多球队
          </button>
        </div>
      )}
    </LoadedView>
  );
}
