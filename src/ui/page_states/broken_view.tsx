import { useEffect } from "react";
import { NextTry } from "../../core/net/next_try.ts";
import type { ViewFailure } from "../../kit/on_demand.tsx";
import { PageFailureView } from "./state_views.tsx";

interface BrokenViewProps {
  failure: ViewFailure | undefined;
  onRetry: () => void;
}

/** In the place of a view that broke. Code that got lost is asked for again, as what the backend sends is. */
export function BrokenView({ failure, onRetry }: BrokenViewProps) {
  useEffect(() => {
    if (!failure?.load) return;
    const nextTry = new NextTry();
    const ask = () => {
      nextTry.begin(ask);
      void failure.load!().then(onRetry, () => nextTry.wait());
    };
    ask();
    return () => nextTry.dispose();
  }, [failure, onRetry]);
  return <PageFailureView onRetry={onRetry} />;
}
