import { useEffect } from "react";
import { NextTry } from "../../core/net/next_try.ts";
import { MissingCode } from "../../kit/on_demand.tsx";
import { PageFailureView } from "./state_views.tsx";

interface BrokenViewProps {
  error: unknown;
  onRetry: () => void;
}

/** In the place of a view that broke. */
export const BrokenView = ({ error, onRetry }: BrokenViewProps) =>
  error instanceof MissingCode ? (
    <MissingView load={error.load} onRetry={onRetry} />
  ) : (
    <PageFailureView onRetry={onRetry} />
  );

/** Code that got lost is asked for again as what the backend sends is. */
function MissingView({ load, onRetry }: { load: () => Promise<unknown>; onRetry: () => void }) {
  useEffect(() => {
    const nextTry = new NextTry();
    const ask = () => {
      nextTry.begin(ask);
      void load().then(onRetry, () => nextTry.wait());
    };
    ask();
    return () => nextTry.dispose();
  }, [load, onRetry]);
  return <PageFailureView onRetry={onRetry} />;
}
