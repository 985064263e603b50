import { type Disposable, disposable } from "../kit/disposable.ts";
import type { StackRoute } from "../kit/page_stack.ts";

/** Calls `leave` when the user presses Escape and nothing lies over `route`, wherever the keyboard's focus is. */
export function onEscape(route: StackRoute, leave: () => void): Disposable {
  const listen = ({ key }: KeyboardEvent) => {
    if (key === "Escape" && route.isTop) leave();
  };
  addEventListener("keydown", listen);
  return disposable(() => removeEventListener("keydown", listen));
}
