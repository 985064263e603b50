import { useController } from "../../kit/use_controller.tsx";
import { openExpert } from "../../pages/expert_pages.ts";
import { LoadedPagesView } from "../../ui/page_states/page_state_view.tsx";
import styles from "./focus_page.module.css";
import { FocusRow } from "./focus_row.tsx";
import { MyFocusExpertController } from "./my_focus_controller.ts";

export function MyFocusExperts() {
  const { experts } = useController(MyFocusExpertController, () => new MyFocusExpertController());
  return (
    <LoadedPagesView of={experts} className={styles.list} emptyText="您还没有关注任何专家">
      {(expert) => (
        <FocusRow
          item={expert}
          kind="expert"
          onOpen={() => expert.id && openExpert({ expertId: expert.id })}
        />
      )}
    </LoadedPagesView>
  );
}
