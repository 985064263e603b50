import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageStackView } from "../../kit/page_stack_view.tsx";
import "../../ui/theme.css";

export function AppRoot() {
  return (
    <main className="app_frame">
      <PageStackView
        stack={AppRouter.stack}
        loading={null}
        renderFailure={(retry) => (
          <button type="button" onClick={retry}>
            加载失败
          </button>
        )}
      />
    </main>
  );
}
