import { useController } from "../../kit/use_controller.tsx";
import { openExpert } from "../../pages/expert_pages.ts";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedPagesView } from "../../ui/page_states/loaded_pages_view.tsx";
import { FollowRow } from "./follow_row.tsx";
import { MyFollowedExpertsController } from "./my_follows_controller.ts";
import styles from "./my_follows_page.module.css";

export function MyFollowedExperts() {
  const { experts } = useController(MyFollowedExpertsController, () => new MyFollowedExpertsController());
  return (
    <CurrentPart of={[experts]} isLive={false}>
      <LoadedPagesView of={experts} className={styles.list} emptyText="您还没有关注任何专家">
        {(expert) => (
          <FollowRow
            item={expert}
            kind="expert"
            onOpen={() => expert.id && openExpert({ expertId: expert.id })}
          />
        )}
      </LoadedPagesView>
    </CurrentPart>
  );
}
