import {
  Children,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
import { PartOfPage } from "../../kit/sight.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { ScrollDriverContext } from "../lists/scroll_driver.ts";
import type { TabController } from "./tab_controller.ts";
import styles from "./tab_pages.module.css";

/** A busy phone may tell of a swipe only when it has come to rest, so long after the finger at most. */
const swipeMs = 1_000;

interface TabPagesProps {
  controller: TabController;
  /**
   * Which pages exist besides those on the screen: none, the one on either side, so that it loads ahead, or all that
   * the user has been to, so that they stay as they were.
   */
  keep?: "none" | "neighbours" | "visited";
  /** The next page lies below, as in a feed of videos. */
  isVertical?: boolean;
  /** Only the tabs change the page, no swipe. */
  isLocked?: boolean;
  /** One page for each tab. */
  children: ReactNode;
}

/** The pages of a tab bar, side by side: a swipe or a tap on a tab moves from one to another. */
export function TabPages({
  controller,
  keep = "none",
  isVertical = false,
  isLocked = false,
  children,
}: TabPagesProps) {
  const pager = useRef<HTMLDivElement>(null);
  const selected = useEmitter(controller.changes, () => controller.index);
  const [onScreen, setOnScreen] = useState({ first: selected, last: selected });
  /** The pages follow the tabs, until a finger moves them. */
  const isLed = useRef(false);
  const placedFor = useRef<TabController>(null);
  const driver = useContext(ScrollDriverContext);

  const goToSelected = useEffectEvent((glides: boolean) => {
    const { offset, size } = readPosition(pager.current!, isVertical);
    const distance = Math.abs(selected * size - offset);
    if (distance < 1) return;
    isLed.current = true;
    // A page that is only passed by would load for nothing.
    const behavior = glides && distance <= size ? "smooth" : "instant";
    pager.current!.scrollTo({ [isVertical ? "top" : "left"]: selected * size, behavior });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab is what it goes to
  useLayoutEffect(() => {
    if (placedFor.current === controller) goToSelected(true);
  }, [controller, selected]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab has another list
  useEffect(() => driver?.takeList(), [driver, selected]);
  useEffect(() => {
    const returns = controller.returns.on(() => {
      controller.swipes.emit(controller.index);
      goToSelected(true);
    });
    return () => returns.dispose();
  }, [controller]);
  useLayoutEffect(() => {
    let lastSize = 0;
    // Runs for the first time when the page has been laid out anyway, before it is drawn.
    const sizes = new ResizeObserver(() => {
      const { size } = readPosition(pager.current!, isVertical);
      if (size !== lastSize) goToSelected(false);
      lastSize = size;
      placedFor.current = controller;
    });
    sizes.observe(pager.current!);
    return () => sizes.disconnect();
  }, [controller, isVertical]);

  // Ends in the moment in which the pages go: what the browser tells of them afterwards is no swipe.
  useLayoutEffect(() => {
    const element = pager.current!;
    const ends = new AbortController();
    const options = { passive: true, signal: ends.signal };
    const position = () => {
      const { offset, size } = readPosition(element, isVertical);
      return offset / size || 0;
    };
    /** By the user, and not by the browser, which may put them elsewhere when the screen turns or something fills it. */
    let areMoved = false;
    let touchedAt = 0;
    let isHeld = false;
    const follow = () => {
      const first = Math.floor(position() + 0.01);
      const last = Math.ceil(position() - 0.01);
      areMoved ||= first !== last || Date.now() - touchedAt < swipeMs;
      setOnScreen((before) => (before.first === first && before.last === last ? before : { first, last }));
      if (!isLed.current) controller.swipes.emit(position());
    };
    const settle = () => {
      const reached = Math.round(position());
      const isMeant = areMoved;
      areMoved = false;
      touchedAt = 0;
      // A tap while a swipe comes to rest may leave them some points beside their place.
      const isInPlace = Math.abs(position() - reached) < 0.004;
      if (reached === controller.index && (isInPlace || isHeld)) return;
      // A swipe that was still coming to rest may have carried them past it.
      if (isLed.current) goToSelected(true);
      else controller.select(isMeant ? reached : controller.index);
    };
    const leave = () => (isLed.current = false);
    element.addEventListener("scroll", follow, options);
    element.addEventListener("scrollend", settle, options);
    for (const start of ["touchstart", "wheel", "keydown"]) element.addEventListener(start, leave, options);
    const hold = ({ touches }: TouchEvent) => (isHeld = touches.length > 0);
    for (const change of ["touchstart", "touchend", "touchcancel"] as const)
      element.addEventListener(change, hold, options);
    const touch = () => (touchedAt = Date.now());
    for (const way of ["touchmove", "wheel", "keydown"]) element.addEventListener(way, touch, options);
    // What follows the next touch, perhaps a tap that has something fill the screen, isn't the doing of this one.
    document.addEventListener("touchstart", () => (touchedAt = 0), { ...options, capture: true });
    return () => ends.abort();
  }, [controller, isVertical]);

  return (
    <div ref={pager} className={styles.pager} data-vertical={isVertical} data-locked={isLocked}>
      {Children.map(children, (page, index) => {
        const isShown = index === selected || (onScreen.first <= index && index <= onScreen.last);
        const isNeighbour = keep === "neighbours" && Math.abs(index - selected) === 1;
        return (
          <div
            className={styles.page}
            {...controller.pageAttributes(index)}
            inert={!isShown}
            data-selected={index === selected}
          >
            <KeptPage isWanted={isShown || isNeighbour} staysAlive={keep === "visited"}>
              <PartOfPage isShown={index === selected}>{page}</PartOfPage>
            </KeptPage>
          </div>
        );
      })}
    </div>
  );
}

const readPosition = (pager: HTMLElement, isVertical: boolean) =>
  isVertical
    ? { offset: pager.scrollTop, size: pager.clientHeight }
    : { offset: pager.scrollLeft, size: pager.clientWidth };

interface KeptPageProps {
  isWanted: boolean;
  staysAlive: boolean;
  children: ReactNode;
}

function KeptPage({ isWanted, staysAlive, children }: KeptPageProps) {
  const [wasWanted, setWasWanted] = useState(isWanted);
  if (isWanted && !wasWanted) setWasWanted(true);
  return isWanted || (staysAlive && wasWanted) ? children : null;
}
