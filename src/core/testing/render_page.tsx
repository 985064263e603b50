import { render } from "@testing-library/react";
import type { ReactNode } from "react";
import { PageStackView } from "../../kit/page_stack_view.tsx";
import { AppRouter } from "../navigation/app_router.ts";

/** Draws a view inside a page, and whatever the test opens above it, such as a dialog. */
export function renderPage(view: ReactNode = null) {
  const { stack } = AppRouter;
  stack.reset({ name: "/page", kind: "page", transitionMs: 0, render: () => view });
  return render(<PageStackView stack={stack} loading={null} renderFailure={() => null} />);
}
