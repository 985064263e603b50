import {
  Children,
  type CSSProperties,
  type ReactNode,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { useEmitter } from "../../kit/use_emitter.ts";
import { TabController } from "../tabs/tab_controller.ts";
import { useSeen } from "../use_seen.ts";
import styles from "./carousel.module.css";
import { useSlideDrag } from "./use_slide_drag.ts";

/** Fewer slides are drawn several times, so that there is one on either side whatever moves. */
const fewestDrawn = 5;

interface CarouselProps {
  /** Knows the slide on the screen, for dots beside it, and moves to another. */
  controller?: TabController;
  /** Turns upward, as notices do. A finger then scrolls the page and not the carousel. */
  isVertical?: boolean;
  /** From one turn to the next. */
  intervalMs?: number;
  turnMs?: number;
  easing?: string;
  /** The slides. Fewer than two stand still. */
  children: ReactNode;
}

/** Turns from slide to slide by itself, and from the last to the first, while it is seen and no finger holds it. */
export function Carousel({
  controller: given,
  isVertical = false,
  intervalMs = 4_000,
  turnMs = 800,
  easing = "cubic-bezier(0.4, 0, 0.2, 1)",
  children,
}: CarouselProps) {
  const slides = Children.toArray(children);
  const count = slides.length;
  const own = useMemo(() => new TabController(count), [count]);
  const controller = given ?? own;
  const selected = useEmitter(controller.changes, () => controller.index);
  // Counts on at the last slide, so that the first one follows it.
  const [place, setPlace] = useState(selected);
  const next = place + shortestWay(selected - place, count);
  if (next !== place) setPlace(next);

  const view = useRef<HTMLDivElement>(null);
  const track = useRef<HTMLDivElement>(null);
  const [isSeen, setSeen] = useState(false);
  useSeen(view, setSeen);
  const isHeld = useSlideDrag(track, {
    isOn: !isVertical && count > 1,
    onStep: (step) => {
      setPlace(place + step);
      controller.select(modulo(place + step, count));
    },
  });
  // Ends in the moment in which the view goes: an effect would end later, perhaps after another turn.
  useLayoutEffect(() => {
    if (count < 2 || !isSeen || isHeld) return;
    const turn = setInterval(() => {
      const isKeyboardHere = view.current!.querySelector(":focus-visible") !== null;
      if (!isKeyboardHere) controller.select((selected + 1) % count);
    }, intervalMs);
    return () => clearInterval(turn);
  }, [controller, count, isSeen, isHeld, selected, intervalMs]);

  const drawn = count < 2 ? count : count * Math.ceil(fewestDrawn / count);
  const move = (percent: number) => (isVertical ? `0 ${percent}%` : `${percent}% 0`);
  return (
    <div ref={view} className={styles.view} data-vertical={isVertical} data-held={isHeld}>
      <div
        ref={track}
        className={styles.track}
        style={
          { translate: move(-100 * place), "--turn": `${turnMs}ms`, "--easing": easing } as CSSProperties
        }
      >
        {Array.from({ length: drawn }, (_, index) => {
          const at = index + drawn * Math.round((place - index) / drawn);
          return (
            <div
              // biome-ignore lint/suspicious/noArrayIndexKey: a slide is known by its place
              key={index}
              className={styles.slide}
              style={{ translate: move(100 * at) }}
              aria-hidden={at !== place}
            >
              {slides[index % count]}
            </div>
          );
        })}
      </div>
    </div>
  );
}

const modulo = (value: number, count: number) => ((value % count) + count) % count;

/** Between slides in a ring; forward when both ways are equally long. */
function shortestWay(distance: number, count: number): number {
  if (count === 0) return 0;
  const forward = modulo(distance, count);
  return forward <= count / 2 ? forward : forward - count;
}
