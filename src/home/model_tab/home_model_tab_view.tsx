import { useId } from "react";
import { useController } from "../../kit/use_controller.tsx";
import { openMenuEntry } from "../../mine/open_menu_action.ts";
import { PagedIconGrid } from "../../ui/lists/paged_icon_grid.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { stateOfParts } from "../../ui/page_states/state_of_parts.ts";
import { SkeletonView } from "../../ui/page_states/state_views.tsx";
import { HomeModelController } from "./home_model_controller.ts";
import styles from "./home_model_tab_view.module.css";
import { modelCards } from "./model_cards.tsx";

/** From so many entries on the menu has two rows. */
const entriesForTwoRows = 6;

/** What the app's models have found, and the way to all of them. */
export function HomeModelTabView() {
  const page = useController(HomeModelController, () => new HomeModelController(), { tag: useId() });
  const menu = page.menu.data ?? [];
  const sections = (page.models.data ?? []).filter(({ type }) => type in modelCards);
  return (
    // Scores go on, and whoever comes back from a page that sells a model sees more.
    <CurrentPart of={[page.models]}>
      <PageStateView
        state={stateOfParts([page.menu, page.models], menu.length + sections.length > 0)}
        loadingView={<SkeletonView kind="matchDetail" />}
        refresher={page.refresher}
        onRetry={() => page.load()}
      >
        <div className={styles.page}>
          {menu.length > 0 && (
            <div className={styles.menu}>
              <PagedIconGrid
                entries={menu}
                rows={menu.length >= entriesForTwoRows ? 2 : 1}
                activeDotWidth={10}
                onTap={openMenuEntry}
              />
            </div>
          )}
          {sections.map((model, index) => {
            const Card = modelCards[model.type]!;
            // biome-ignore lint/suspicious/noArrayIndexKey: one type may come twice
            return <Card key={index} model={model} page={page} />;
          })}
        </div>
      </PageStateView>
    </CurrentPart>
  );
}
