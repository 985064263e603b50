import {
  type ReactNode,
  useCallback,
  useContext,
  useEffect,
  useLayoutEffect,
  useReducer,
  useSyncExternalStore,
} from "react";
import { afterNextFrame } from "./after_next_frame.ts";
import type { Type } from "./container.ts";
import type { Controller } from "./controller.ts";
import type { StackRoute } from "./page_stack.ts";
import { RouteContext } from "./page_stack_view.tsx";
import { PartContext } from "./sight.tsx";
import { ViewOwnedControllerRegistry } from "./view_owned_registry.ts";

type ViewIdOf<T> = T extends Controller<infer ViewId> ? ViewId : never;

/** Redraws the calling view whenever `controller` notifies `id`; without one, with every change. */
export function useView<T extends Controller>(controller: T, id: ViewIdOf<T> | "" = everything): T {
  const subscribe = useCallback((redraw: () => void) => controller.subscribe(id, redraw), [controller, id]);
  useSyncExternalStore(subscribe, () => controller.versionOf(id));
  return controller;
}

/** The view id of views that are redrawn with every change. */
const everything = "";

interface Sharing<T> {
  /** Without it the calling view is redrawn with every change. */
  id?: ViewIdOf<T>;
  /** Tells several on one page apart. */
  tag?: string;
  /** One for the whole app, or for each tag, to be found in the container. Without it every open page has its own. */
  isShared?: boolean;
}

/**
 * Gives the calling view its controller: created for the first view of the open page that asks for this type and tag,
 * shared with the others, closed when the last of them is gone.
 */
export function useController<T extends Controller>(
  type: Type<T>,
  factory: () => T,
  { id, tag, isShared = false }: Sharing<T> = {},
): T {
  const page = useContext(RouteContext);
  const part = useContext(PartContext);
  const [, lookAgain] = useReducer((count: number) => count + 1, 0);
  const controller = ViewOwnedControllerRegistry.lookup(type, isShared ? tag : tagOnPage(page, tag), factory);
  useLayoutEffect(() => {
    if (!ViewOwnedControllerRegistry.hold(controller, part)) lookAgain();
    return () => ViewOwnedControllerRegistry.release(controller, part);
  }, [controller, part]);
  useEffect(() => afterNextFrame(() => controller.ready()), [controller]);
  return useView(controller, id);
}

const tagOnPage = (page: StackRoute | null, tag: string | undefined) =>
  page ? [page.key, tag].join(" ") : tag;

/** `useController` as a view, for places where a hook can't stand. */
export function ViewOwnedControllerBuilder<T extends Controller>({
  type,
  factory,
  builder,
  ...sharing
}: Sharing<T> & { type: Type<T>; factory: () => T; builder: (controller: T) => ReactNode }): ReactNode {
  return builder(useController(type, factory, sharing));
}
