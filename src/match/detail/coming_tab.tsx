import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";

/** Stands in for the tabs that have not been built. */
export const ComingTab = () => (
  <ScrollArea>
    <PageEmptyView text="该功能即将上线" topSpacing={80} />
  </ScrollArea>
);
