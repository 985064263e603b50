import { type RefObject, useEffect, useState } from "react";
import { StatusBar } from "../platform/status_bar.ts";
import { useSeen } from "./use_seen.ts";

/** For a page that is dark at its upper edge: the phone's own icons are light as long as the user sees it. */
export function useLightStatusBar(page: RefObject<Element | null>, isDark = true): void {
  const [isSeen, setSeen] = useState(false);
  useSeen(page, setSeen);
  useEffect(() => (isSeen && isDark ? StatusBar.lightenIcons() : undefined), [isSeen, isDark]);
}
