import {
  type ReactNode,
  useCallback,
  useEffect,
  useLayoutEffect,
  useReducer,
  useSyncExternalStore,
} from "react";
import type { Type } from "./container.ts";
import type { Controller } from "./controller.ts";
import { ViewOwnedControllerRegistry } from "./view_owned_registry.ts";

/** Redraws the calling view whenever `controller` notifies `id`. */
export function useView<T extends Controller>(controller: T, id: string): T {
  const subscribe = useCallback((redraw: () => void) => controller.subscribe(id, redraw), [controller, id]);
  useSyncExternalStore(subscribe, () => controller.versionOf(id));
  return controller;
}

interface OwnedController<T> {
  /** The view id under which the calling view is redrawn. */
  id: string;
  /** Tells the instances of a page apart, such as the id of its match. */
  tag?: string;
  factory: () => T;
}

/**
 * Gives the calling view its controller: created for the first view that asks for this type and tag, shared with the
 * others, closed when the last of them is gone.
 */
export function useController<T extends Controller>(
  type: Type<T>,
  { id, tag, factory }: OwnedController<T>,
): T {
  const [, lookAgain] = useReducer((count: number) => count + 1, 0);
  const controller = ViewOwnedControllerRegistry.lookup(type, tag, factory);
  useLayoutEffect(() => {
    if (!ViewOwnedControllerRegistry.hold(controller)) lookAgain();
    return () => ViewOwnedControllerRegistry.release(controller);
  }, [controller]);
  useEffect(() => {
    const frame = requestAnimationFrame(() => controller.ready());
    return () => cancelAnimationFrame(frame);
  }, [controller]);
  return useView(controller, id);
}

/** `useController` as a view, for places where a hook can't stand. */
export function ViewOwnedControllerBuilder<T extends Controller>({
  type,
  builder,
  ...owned
}: OwnedController<T> & { type: Type<T>; builder: (controller: T) => ReactNode }): ReactNode {
  return builder(useController(type, owned));
}
