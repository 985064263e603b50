import { useEffect, useEffectEvent, useReducer } from "react";
import { steadyNow } from "../platform/steady_clock.ts";

/** The whole seconds until a moment of `steadyNow`, or of another clock, kept up to date. `onEnd` is told when it comes. */
export function useSecondsUntil(time: number, onEnd = () => {}, now = steadyNow): number {
  const [, tick] = useReducer((count: number) => count + 1, 0);
  const end = useEffectEvent(onEnd);
  const secondsLeft = secondsBetween(now(), time);
  const isOver = secondsLeft === 0;
  useEffect(() => {
    if (isOver) return;
    const timer = setInterval(() => {
      tick();
      if (secondsBetween(now(), time) === 0) end();
    }, 1000);
    return () => clearInterval(timer);
  }, [time, now, isOver]);
  return secondsLeft;
}

const secondsBetween = (now: number, time: number): number => Math.max(0, Math.ceil((time - now) / 1000));
