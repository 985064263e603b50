import {
  type CSSProperties,
  createContext,
  type MouseEvent,
  type ReactNode,
  useContext,
  useEffect,
  useReducer,
  useRef,
  useState,
} from "react";
import { afterNextFrame } from "./after_next_frame.ts";
import { coverLastTap } from "./double_tap.ts";
import { PageBoundary, type PageStates } from "./page_boundary.tsx";
import type { PageStack, StackChange, StackRoute } from "./page_stack.ts";
import styles from "./page_stack_view.module.css";
import { PartOfPage } from "./sight.tsx";

export const RouteContext = createContext<StackRoute | null>(null);

/** The page or dialog in which the calling view stands. */
export function useRoute(): StackRoute {
  const route = useContext(RouteContext);
  if (!route) throw new Error("There is no page around this view");
  return route;
}

type LayerState = "top" | "below" | "covered" | "leaving";

/** Draws the open pages above one another. Covered pages stay as they are, scroll positions included. */
export function PageStackView({ stack, ...pageStates }: PageStates & { stack: PageStack }) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  /** Pages that have moved in: what they cover needs no drawing. */
  const [settled] = useState(() => new WeakSet<StackRoute>());
  /** Closed, and still to be seen: on their way out, or below the page that takes their place. */
  const [closing] = useState(() => new Map<StackRoute, "leaving" | "below">());
  const inSight = useRef<StackRoute[]>([]);

  // Later routes have higher keys, so what moves out keeps its place between the pages that stay.
  const layers = [...stack.routes, ...closing.keys()].sort((a, b) => a.key - b.key);
  const covering = layers.findLastIndex(
    (route) => route.kind === "page" && route.isOpen && settled.has(route),
  );
  const stateOf = (route: StackRoute, index: number): LayerState =>
    closing.get(route) ?? (index < covering ? "covered" : route.isTop ? "top" : "below");
  /** The uppermost that has moved in. */
  const arrived = layers.findLastIndex((route) => route.isOpen && settled.has(route));

  useEffect(() => {
    inSight.current = layers.slice(Math.max(covering, 0));
  });
  useEffect(() => {
    const keepInSight = (change: StackChange) => {
      const closed = change.kind === "replace" ? change.old : change.route;
      if (closed.isOpen || closed.transitionMs === 0 || !inSight.current.includes(closed)) return;
      if (change.kind !== "remove") closing.set(closed, change.kind === "pop" ? "leaving" : "below");
    };
    const listener = stack.changes.on((change) => {
      keepInSight(change);
      coverLastTap();
      redraw();
    });
    redraw(); // what was opened before this view listened
    return () => listener.dispose();
  }, [stack, closing]);

  const settle = (route: StackRoute, isOpen: boolean) => {
    if (isOpen) settled.add(route);
    else closing.delete(route);
    redraw();
  };
  return layers.map((route, index) => (
    <RouteLayer
      key={route.key}
      route={route}
      state={stateOf(route, index)}
      isBelow={index < arrived}
      isArriving={route.isOpen && index > arrived}
      onSettled={settle}
    >
      <PageBoundary render={route.render} {...pageStates} />
    </RouteLayer>
  ));
}

interface RouteLayerProps {
  route: StackRoute;
  state: LayerState;
  /** Something that has moved in lies above it. */
  isBelow: boolean;
  isArriving: boolean;
  /** The page has moved in, or out. */
  onSettled: (route: StackRoute, isOpen: boolean) => void;
  children: ReactNode;
}

function RouteLayer({ route, state, isBelow, isArriving, onSettled, children }: RouteLayerProps) {
  const { isOpen, transitionMs } = route;
  const settled = useRef(onSettled);
  settled.current = onSettled;
  useEffect(() => {
    const timer = setTimeout(() => settled.current(route, isOpen), transitionMs);
    return () => clearTimeout(timer);
  }, [route, isOpen, transitionMs]);
  const layer = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const { activeElement } = document;
    if (!(activeElement instanceof HTMLElement) || layer.current!.contains(activeElement)) return;
    // The keyboard goes with the page that it belongs to. The browser lays everything out for that: the new page comes first.
    return afterNextFrame(() => activeElement.blur());
  }, []);
  const wayOn = useWayOn(state === "top");
  return (
    <>
      {isArriving && <div className={styles.shield} />}
      <div
        ref={layer}
        className={`${styles.layer} ${styles[route.kind]} ${state === "covered" ? styles.covered : ""}`}
        data-state={state}
        data-route={route.name}
        style={{ "--transition": `${transitionMs}ms` } as CSSProperties}
        inert={isBelow || state === "leaving"}
        {...wayOn}
      >
        <RouteContext value={route}>
          <PartOfPage isShown={state !== "covered"}>{children}</PartOfPage>
        </RouteContext>
      </div>
    </>
  );
}

/**
 * The button that led on to another page has the focus when the user is back, so that a keyboard or a screen reader goes on
 * from there. A finger needs no focus.
 */
function useWayOn(isTop: boolean) {
  const button = useRef<HTMLElement>(null);
  useEffect(() => {
    if (isTop) return;
    return () => {
      afterNextFrame(() => {
        const isFree = document.activeElement?.matches("body, [inert] *");
        if (isFree) button.current?.focus({ preventScroll: true });
      });
    };
  }, [isTop]);
  return {
    onClickCapture: ({ target, detail }: MouseEvent) => {
      const isFinger = detail > 0;
      const isFieldLeft = document.activeElement instanceof HTMLInputElement; // with Enter, which sends its form
      button.current = isFinger || isFieldLeft ? null : (target as Element).closest("button");
    },
  };
}
