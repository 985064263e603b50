import { useEffect } from "react";
import type { FetchPage, LoadedPages, PageRules } from "../../../ui/page_states/loaded_pages.ts";
import { useLoadedPages } from "../../../ui/page_states/use_loaded.ts";
import type { ExpertHomeController } from "./expert_home_controller.ts";

/** A list in an expert's home: it loads again with the home, and keeps its place. */
export function useHomeList<T>(
  home: ExpertHomeController,
  fetch: FetchPage<T>,
  rules: PageRules<T>,
): LoadedPages<T> {
  const list = useLoadedPages(fetch, rules);
  useEffect(() => {
    const reloads = home.reloads.on(() => list.reload());
    return () => reloads.dispose();
  }, [home, list]);
  return list;
}
