import type { ReactNode } from "react";
import { PageBoundary } from "../../kit/page_boundary.tsx";
import { PageFailureView } from "./state_views.tsx";

interface SectionBoundaryProps {
  render: () => ReactNode;
  /** Shown while its code is on its way. */
  loading: ReactNode;
}

/** A tab or another part of a page that says so itself when it can't be shown: the page around it stands. */
export const SectionBoundary = (section: SectionBoundaryProps) => (
  <PageBoundary {...section} renderFailure={(retry) => <PageFailureView onRetry={retry} />} />
);
