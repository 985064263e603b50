import { useRoute } from "../../kit/page_stack_view.tsx";
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";

/** Stands in for the pages that have not been built. */
export function ComingSoonPage() {
  const { isFirst } = useRoute();
  return (
    <>
      {!isFirst && <CommonAppBar />}
      <PageEmptyView text="该功能即将上线" />
    </>
  );
}
