import { Children, type ReactNode, startTransition, useEffect, useState } from "react";
import { afterNextFrame } from "../../kit/after_next_frame.ts";

/**
 * Draws the parts of a long page from top to bottom, each in a frame of its own: what the user does meanwhile waits for no
 * more than one of them. Later changes are drawn at once.
 */
export function DrawnInTurn({ children }: { children: ReactNode }) {
  const parts = Children.toArray(children);
  const [drawn, setDrawn] = useState(1);
  const next = drawn + 1 < parts.length ? drawn + 1 : Infinity;
  useEffect(() => {
    if (drawn < Infinity) return afterNextFrame(() => startTransition(() => setDrawn(next)));
  }, [drawn, next]);
  return parts.slice(0, drawn);
}
