import { type ComponentType, type LazyExoticComponent, lazy } from "react";
import type { TablePage } from "../../core/navigation/app_router.ts";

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
  let Page: LazyExoticComponent<ComponentType<Props>>;
  const prepare = () => {
    Page = lazy(async () => {
      try {
        return { default: await load() };
      } catch (error) {
        prepare(); // what failed once would fail for ever
        throw error;
      }
    });
  };
  prepare();
  return { transitionMs, render: (args) => <Page {...(read?.(args) as Props)} /> };
}
