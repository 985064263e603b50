import { useController } from "../../kit/use_controller.tsx";
import { openExpert } from "../../pages/expert_pages.ts";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import styles from "./focus_page.module.css";
import { FocusRow } from "./focus_row.tsx";
import { MyFocusExpertController } from "./my_focus_controller.ts";

export function MyFocusExperts() {
  const controller = useController(MyFocusExpertController, () => new MyFocusExpertController());
  return (
    <PageStateView
      state={controller.loadState}
      emptyText="您还没有关注任何专家"
      onRetry={() => controller.startOver()}
      refresher={controller.refresher}
    >
      <div className={styles.list}>
        <ListRows items={controller.items} rowKey={({ id }) => id}>
          {(expert) => (
            <FocusRow
              item={expert}
              kind="expert"
              follows={controller.follows}
              onOpen={() => expert.id && openExpert({ expertId: expert.id })}
            />
          )}
        </ListRows>
      </div>
    </PageStateView>
  );
}
