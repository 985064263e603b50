import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageStackView } from "../../kit/page_stack_view.tsx";
import { FloatingLayer } from "../../ui/overlay/floating_layer.tsx";
import { pageStates } from "./page_states.tsx";
import "../../ui/theme.css";

export function AppRoot() {
  return (
    <main className="app_frame">
      <PageStackView stack={AppRouter.stack} {...pageStates} />
      <FloatingLayer />
    </main>
  );
}
