import type { ComponentType } from "react";
import type { TablePage } from "../../core/navigation/app_router.ts";
import { onDemand } from "../../kit/on_demand.tsx";

interface PageOptions<Props> {
  /** What the page is given from the arguments of its route. */
  read: (args: unknown) => Props;
  transitionMs?: number;
}

/** A page whose code comes when it is first opened. */
export function page<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  options: PageOptions<Props>,
): TablePage;
export function page(load: () => Promise<ComponentType>, options?: { transitionMs: number }): TablePage;
export function page<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { read, transitionMs }: Partial<PageOptions<Props>> = {},
): TablePage {
  const view = onDemand(load);
  return { transitionMs, render: (args) => view.render(read?.(args) as Props), prepare: view.prepare };
}
