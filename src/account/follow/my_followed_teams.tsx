import { useController } from "../../kit/use_controller.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import { FollowRow } from "./follow_row.tsx";
import { MyFollowedTeamsController } from "./my_follows_controller.ts";
import styles from "./my_follows_page.module.css";

/** Higher than usual: there is a button below the text. */
const spaceAbove = "calc((min(100dvh, 814px) - 180px) / 8)";

export function MyFollowedTeams() {
  const controller = useController(MyFollowedTeamsController, () => new MyFollowedTeamsController());
  const pickTeams = () => controller.openTeamPicker();
  return (
    <CurrentPart of={[controller.teams]} isLive={false}>
      <LoadedView
        of={controller.teams}
        emptyView={
          <PageEmptyView text="暂无关注球队" topSpacing={spaceAbove}>
            <button type="button" className={styles.pick} onClick={pickTeams}>
              关注更多球队
            </button>
          </PageEmptyView>
        }
      >
        {(teams) => (
          <div className={styles.list}>
            {teams.map((team) => (
              <FollowRow key={team.id} item={team} kind="team" />
            ))}
            <button type="button" className={styles.more} onClick={pickTeams}>
              关注更多球队
            </button>
          </div>
        )}
      </LoadedView>
    </CurrentPart>
  );
}
