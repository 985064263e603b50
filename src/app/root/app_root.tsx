import { lazy } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageStackView } from "../../kit/page_stack_view.tsx";
import { FloatingLayer } from "../../ui/overlay/floating_layer.tsx";
import "../../ui/theme.css";

const GalleryPage = lazy(async () => ({
  default: (await import("../../ui/gallery/gallery_page.tsx")).GalleryPage,
}));

AppRouter.stack.push({ name: "/test", kind: "page", transitionMs: 0, render: () => <GalleryPage /> });

export function AppRoot() {
  return (
    <main className="app_frame">
      <PageStackView stack={AppRouter.stack} loading={null} />
      <FloatingLayer />
    </main>
  );
}
