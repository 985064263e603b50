import type { ComponentProps } from "react";
import type { PageStates } from "../../kit/page_boundary.tsx";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { BrokenView } from "../../ui/page_states/broken_view.tsx";
import { LoadingStateView } from "../../ui/page_states/state_views.tsx";

/** What stands in the place of a page, also of one under a main tab, that isn't there yet or broke. */
export const pageStates: PageStates = {
  loading: <LoadingStateView />,
  renderFailure: (retry, failure) => <BrokenPage onRetry={retry} failure={failure} />,
};

function BrokenPage(broken: ComponentProps<typeof BrokenView>) {
  const { isFirst } = useRoute();
  return (
    <>
      {!isFirst && <CommonAppBar />}
      <BrokenView {...broken} />
    </>
  );
}
