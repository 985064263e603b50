/*
 * Ties a paged list to the home it stands in. A reload of the home marks the list as old, and the
 * mark is worked off at once if the list is open, or else at the next change of a tab that finds
 * it open. The list also registers itself with the home and drops its rows when the user leaves.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { Session } from "../../core/session.ts";
import type { FetchPage, LoadedPages, PageRules } from "../../ui/page_states/loaded_pages.ts";
import { useLoadedPages } from "../../ui/page_states/use_loaded.ts";
import type { ExpertHomeController } from "./expert_home_controller.ts";
import type { PlaceInHome } from "./expert_home_tabs.ts";

/**
 * A list in an expert's home: it loads again with the home, and keeps its place. One that isn't seen waits until the user
 * comes to it.
 */
export function useHomeList<T>(
  home: ExpertHomeController,
  fetch: FetchPage<T>,
  rules: PageRules<T> & PlaceInHome,
): LoadedPages<T> {
  const list = useLoadedPages(fetch, rules);
  // Keeps the object of the first render. Callers may pass a new literal each time, which as a
  // dependency would make the effect subscribe again after every render.
  const [place] = useState<PlaceInHome>(rules);
  const isOld = useRef(false);
  const catchUp = useEffectEvent(() => {
    if (!isOld.current || !home.isOpen(rules)) return;
    // Cleared before the reload starts, so that a tab change in the meantime doesn't start
    // another.
    isOld.current = false;
    void list.reload();
  });
  const [tabs, labelTabs] = [home.tabs.controller, home.labelTabs.controller];
  useEffect(() => {
    const renew = () => {
      isOld.current = true;
      catchUp();
    };
    // All of these are disposed together below; a listener left out of this array would outlive
    // the list.
    const listeners = [
      home.addList({ place, refresh: () => list.refresh() }),
      home.reloads.on(renew),
      Session.whenUserLeaves(() => list.forget()),
      ...[tabs, labelTabs].map(({ changes }) => changes.on(() => catchUp())),
    ];
    return () => {
      for (const listener of listeners) listener.dispose();
    };
  }, [home, list, place, tabs, labelTabs]);
  return list;
}
