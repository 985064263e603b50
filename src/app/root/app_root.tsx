import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageStackView, useRoute } from "../../kit/page_stack_view.tsx";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { FloatingLayer } from "../../ui/overlay/floating_layer.tsx";
import { pageStates } from "./page_states.tsx";
import "../../ui/theme.css";

export function AppRoot() {
  return (
    <main className="app_frame">
      <PageStackView stack={AppRouter.stack} {...pageStates} loading={<ComingPage />} />
      <FloatingLayer />
    </main>
  );
}

/** The first page comes after the picture that index.html shows from the first moment on. */
function ComingPage() {
  if (!useRoute().isFirst) return pageStates.loading;
  return <img className="splash" src={assetUrl("assets/images/common/splash_bg.png")} alt="" />;
}
