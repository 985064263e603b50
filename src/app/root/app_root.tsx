import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageStackView, useRoute } from "../../kit/page_stack_view.tsx";
import { FloatingLayer } from "../../ui/overlay/floating_layer.tsx";
import { SplashPicture } from "../launch/splash_picture.tsx";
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

/** What the app starts with comes after the picture that index.html shows from the first moment on. */
const startPages = ["/main", "/agree"];

function ComingPage() {
  return startPages.includes(useRoute().name) ? <SplashPicture /> : pageStates.loading;
}
