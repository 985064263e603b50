import { createContext } from "react";
import type { Disposable } from "../../kit/disposable.ts";
import type { ScrollController } from "./scroll_controller.ts";

/** Takes the finger for the lists inside it and scrolls them, such as a page whose head goes first. */
export interface ScrollDriver {
  /** True when one pull above everything refreshes the page, so that its lists have none. */
  readonly hasPull: boolean;
  add(list: ScrollController): Disposable;
  /** For tabs inside it: the list of another one is shown. */
  takeList(): void;
  /** Whether the finger moves this list now, and not the one of another tab. */
  isMoving(list: ScrollController): boolean;
  /** Shows the beginning of the page, and of the list that it moves. */
  toTop(): void;
  move(list: ScrollController, top: number, behavior: ScrollBehavior): void;
}

export const ScrollDriverContext = createContext<ScrollDriver | undefined>(undefined);
