import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageStackView } from "../../kit/page_stack_view.tsx";
import { FloatingLayer } from "../../ui/overlay/floating_layer.tsx";
import { LoadingStateView } from "../../ui/page_states/loading_state_view.tsx";
import { PageFailureView } from "../../ui/page_states/page_failure_view.tsx";
import "../../ui/theme.css";

export function AppRoot() {
  return (
    <main className="app_frame">
      <PageStackView
        stack={AppRouter.stack}
        loading={<LoadingStateView />}
        renderFailure={(retry) => <PageFailureView onRetry={retry} />}
      />
      <FloatingLayer />
    </main>
  );
}
