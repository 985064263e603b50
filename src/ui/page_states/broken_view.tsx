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
    let isLeft = false;
    const ask = () => {
      nextTry.begin(ask);
      void failure.load!().then(
        () => isLeft || onRetry(), // another view may have taken the place, and broken
        () => nextTry.wait(),
      );
    };
    ask();
    return () => {
      isLeft = true;
      nextTry.dispose();
    };
  }, [failure, onRetry]);
  return <PageFailureView onRetry={onRetry} />;
}
