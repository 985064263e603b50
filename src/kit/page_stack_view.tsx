import {
  createContext,
  type ReactNode,
  Suspense,
  useContext,
  useEffect,
  useMemo,
  useReducer,
  useRef,
  useState,
} from "react";
import type { PageStack, StackRoute } from "./page_stack.ts";
import styles from "./page_stack_view.module.css";

const RouteContext = createContext<StackRoute | null>(null);

/** The page or dialog in which the calling view stands. */
export function useRoute(): StackRoute {
  const route = useContext(RouteContext);
  if (!route) throw new Error("There is no page around this view");
  return route;
}

interface PageStackViewProps {
  stack: PageStack;
  /** Shown while a page's code is on its way. */
  loading: ReactNode;
}

/** Draws the open pages above one another. Covered pages stay as they are, scroll positions included. */
export function PageStackView({ stack, loading }: PageStackViewProps) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const leaving = useRef<StackRoute[]>([]);
  const [settled] = useState(() => new Set<StackRoute>());
  useEffect(() => {
    const listener = stack.changes.on((change) => {
      if (change.kind === "pop" && change.route.transitionMs > 0) leaving.current.push(change.route);
      redraw();
    });
    redraw(); // what was opened before this view listened
    return () => listener.dispose();
  }, [stack]);

  const settle = (route: StackRoute) => {
    if (route.isOpen) settled.add(route);
    else leaving.current = leaving.current.filter((other) => other !== route);
    redraw();
  };
  const layers = [...stack.routes, ...leaving.current];
  const covering = stack.routes.findLastIndex((route) => route.kind === "page" && settled.has(route));
  return layers.map((route, index) => (
    <RouteLayer
      key={route.key}
      route={route}
      state={!route.isOpen ? "leaving" : index < covering ? "covered" : route.isTop ? "top" : "below"}
      onSettled={settle}
      loading={loading}
    />
  ));
}

interface RouteLayerProps {
  route: StackRoute;
  state: "top" | "below" | "covered" | "leaving";
  onSettled: (route: StackRoute) => void;
  loading: ReactNode;
}

function RouteLayer({ route, state, onSettled, loading }: RouteLayerProps) {
  const isLeaving = state === "leaving";
  const settled = useRef(onSettled);
  settled.current = onSettled;
  useEffect(() => {
    // A new page moves in and an old one moves out; afterwards what it covers needs no drawing.
    const timer = setTimeout(
      () => settled.current(route),
      isLeaving || route.transitionMs > 0 ? route.transitionMs : 0,
    );
    return () => clearTimeout(timer);
  }, [route, isLeaving]);
  const content = useMemo(() => route.render(), [route]);
  return (
    <div
      className={`${styles.layer} ${styles[route.kind]}`}
      data-state={state}
      data-route={route.name}
      style={{ animationDuration: `${route.transitionMs}ms` }}
      inert={state !== "top"}
    >
      <RouteContext value={route}>
        <Suspense fallback={loading}>{content}</Suspense>
      </RouteContext>
    </div>
  );
}
