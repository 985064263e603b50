import { useEffect, useEffectEvent, useState } from "react";

/** The whole seconds until a moment (epoch milliseconds), kept up to date. `onEnd` is told when it comes. */
export function useSecondsUntil(time: number, onEnd = () => {}): number {
  const [, setNow] = useState(0);
  const end = useEffectEvent(onEnd);
  const secondsLeft = secondsUntil(time);
  const isOver = secondsLeft === 0;
  useEffect(() => {
    if (isOver) return;
    const timer = setInterval(() => {
      setNow(Date.now());
      if (secondsUntil(time) === 0) end();
    }, 1000);
    return () => clearInterval(timer);
  }, [time, isOver]);
  return secondsLeft;
}

const secondsUntil = (time: number): number => Math.max(0, Math.ceil((time - Date.now()) / 1000));
