import { type RefObject, useEffect, useState } from "react";
import { StatusBar } from "../platform/status_bar.ts";
import { useSeen } from "./use_seen.ts";

/** Light icons at the top of the phone, for a page that is dark there, as long as `view` is seen. */
export function useLightStatusBar(view: RefObject<HTMLElement | null>, isWanted = true): void {
  const [isSeen, setSeen] = useState(false);
  useSeen(view, setSeen);
  useEffect(() => {
    if (!isSeen || !isWanted) return;
    StatusBar.setIcons("light");
    return () => StatusBar.setIcons("dark");
  }, [isSeen, isWanted]);
}
