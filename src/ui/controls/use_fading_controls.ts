import { type MouseEvent, useEffect, useState } from "react";

interface FadingControls {
  areShown: boolean;
  onTap: (tap: MouseEvent) => void;
  show: () => void;
}

/**
 * Controls over a picture: they fade by themselves after `shownMs` (null: never), and a tap on the picture brings them
 * back or sends them away.
 */
export function useFadingControls(shownMs: number | null): FadingControls {
  /** A new object with every tap, so that the time begins anew. */
  const [controls, set] = useState({ areShown: true });
  useEffect(() => {
    if (!controls.areShown || shownMs === null) return;
    const fading = setTimeout(() => set({ areShown: false }), shownMs);
    return () => clearTimeout(fading);
  }, [controls, shownMs]);
  const onTap = ({ target }: MouseEvent) => {
    const isControl = (target as Element).closest("button") !== null;
    set({ areShown: isControl || !controls.areShown });
  };
  return { areShown: controls.areShown, onTap, show: () => set({ areShown: true }) };
}
