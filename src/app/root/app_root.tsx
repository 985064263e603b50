import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageStackView, useRoute } from "../../kit/page_stack_view.tsx";
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { FloatingLayer } from "../../ui/overlay/floating_layer.tsx";
import { LoadingStateView, PageFailureView } from "../../ui/page_states/state_views.tsx";
import "../../ui/theme.css";

export function AppRoot() {
  return (
    <main className="app_frame">
      <PageStackView
        stack={AppRouter.stack}
        loading={<LoadingStateView />}
        renderFailure={(retry) => <BrokenPage onRetry={retry} />}
      />
      <FloatingLayer />
    </main>
  );
}

function BrokenPage({ onRetry }: { onRetry: () => void }) {
  const { isFirst } = useRoute();
  return (
    <>
      {!isFirst && <CommonAppBar />}
      <PageFailureView onRetry={onRetry} />
    </>
  );
}
