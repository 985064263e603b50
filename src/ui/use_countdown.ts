import { useEffect, useReducer } from "react";
import { formatCountdownUntil } from "./format/date_text.ts";

/** The text of `formatCountdownUntil`, kept up to date every second while it runs. */
export function useCountdown(endTime: string): string {
  const [, tick] = useReducer((count: number) => count + 1, 0);
  const { finished, text } = formatCountdownUntil(endTime);
  useEffect(() => {
    if (finished) return;
    const timer = setInterval(tick, 1000);
    return () => clearInterval(timer);
  }, [finished]);
  return text;
}
