import { useEffect, useState } from "react";
import { AppRouter } from "../core/navigation/app_router.ts";
import { type Disposable, disposable } from "../kit/disposable.ts";
import { coverLastTap } from "../kit/double_tap.ts";
import type { StackRoute } from "../kit/page_stack.ts";
import { useRoute } from "../kit/page_stack_view.tsx";
import { fullScreenEnds, setSystemUiMode } from "../platform/full_screen.ts";
import { setScreenOrientations } from "../platform/orientation.ts";
import { onEscape } from "./on_escape.ts";
import { restorePortraitMode } from "./screen.ts";

/**
 * For a picture that can fill the screen, lying on its side unless it is higher than wide. Going back ends that, and so
 * does the end of its view, or a page that opens above it. `turn` has to be called from a tap.
 */
export function useFullScreen({ isUpright = false } = {}): { isFull: boolean; turn: () => void } {
  const route = useRoute();
  const [isFull, setFull] = useState(false);
  useEffect(() => {
    if (!isFull) return;
    const filling = fillScreen(isUpright);
    const ending = whenScreenIsLeft(route, () => setFull(false));
    const guard = route.guardBack((way) => {
      setFull(false);
      return way === "elsewhere";
    });
    return () => {
      ending.dispose();
      guard.dispose();
      void filling.then(leaveScreen);
    };
  }, [isFull, isUpright, route]);
  return { isFull, turn: () => setFull(!isFull) };
}

/**
 * For what fills the screen on its side: `turnBack` is called when it may do so no longer, when a page opens above it,
 * which stands upright, and when the user presses Escape.
 */
export function whenScreenIsLeft(route: StackRoute, turnBack: () => void): Disposable {
  const reasons = [
    fullScreenEnds.on(turnBack),
    AppRouter.stack.changes.on((change) => {
      if (change.kind === "push" && change.route.kind === "page") turnBack();
    }),
    onEscape(route, turnBack),
  ];
  return disposable(() => {
    for (const reason of reasons) reason.dispose();
  });
}

async function fillScreen(isUpright: boolean): Promise<void> {
  coverLastTap(); // everything stands elsewhere now
  await setSystemUiMode("immersiveSticky"); // the screen turns only for what fills it
  if (!isUpright) await setScreenOrientations("landscape");
}

async function leaveScreen(): Promise<void> {
  coverLastTap();
  await restorePortraitMode();
}
