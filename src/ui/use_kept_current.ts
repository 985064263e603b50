import { type RefObject, useRef } from "react";
import type { KeptCurrent } from "./kept_current.ts";
import { useSeen } from "./use_seen.ts";

/**
 * Gives the ref for the part of a page that `current` keeps current while the user sees it: around a long list, not inside,
 * as half of that is never on the screen.
 */
export function useKeptCurrent(current: KeptCurrent): RefObject<HTMLDivElement | null> {
  const part = useRef<HTMLDivElement>(null);
  useSeen(part, (isSeen) => current.setSeen(isSeen));
  return part;
}
