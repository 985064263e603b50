import type { ReactNode } from "react";
import { PageBoundary } from "../../kit/page_boundary.tsx";
import { BrokenView } from "./broken_view.tsx";

interface SectionBoundaryProps {
  render: () => ReactNode;
  /** Shown while its code is on its way. */
  loading: ReactNode;
}

/** A tab or another part of a page that says so itself when it can't be shown: the page around it stands. */
export const SectionBoundary = (section: SectionBoundaryProps) => (
  <PageBoundary
    {...section}
    renderFailure={(retry, failure) => <BrokenView onRetry={retry} failure={failure} />}
  />
);
