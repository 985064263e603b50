import type { ReactNode } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Overlay } from "./overlay.tsx";
import { Sheet } from "./sheet.tsx";

export interface OverlayOptions {
  /** Read out by a screen reader when the content has no title that carries `useDialogTitleId()`. */
  label?: string;
  /** Whether a tap beside the content closes it. The back button always does. */
  barrierDismissible?: boolean;
  barrierColour?: string;
  /** Keeps the content clear of the phone's notch and bars. */
  useSafeArea?: boolean;
  /** For the observers of the page stack. */
  name?: string;
  arguments?: unknown;
  transitionMs?: number;
}

export interface SheetOptions extends OverlayOptions {
  /** Fills a panel with round top corners behind the content. Without it the content draws its own. */
  background?: string;
}

const defaultTransitionMs = 200;

/**
 * Shows `content` in the middle of the screen, over the current page. Content closes itself with
 * `useRoute().close(result)`; the result is undefined when the user goes back or taps beside it.
 */
export function showAppDialog<T>(content: ReactNode, options: OverlayOptions = {}): Promise<T | undefined> {
  return open(
    <Overlay {...options} place="centre">
      {content}
    </Overlay>,
    options,
  );
}

/** Like `showAppDialog`, for content that places itself: it lies at the bottom and may fill the screen. */
export function showAppBottomSheet<T>(
  content: ReactNode,
  options: OverlayOptions = {},
): Promise<T | undefined> {
  return open(
    <Overlay {...options} place="bottom">
      {content}
    </Overlay>,
    options,
  );
}

/** Shows `content` as a sheet that rises from the bottom edge and can be dragged shut. */
export function showAppGeneralDialog<T>(
  content: ReactNode,
  options: SheetOptions = {},
): Promise<T | undefined> {
  return open(
    <Overlay {...options} useSafeArea={false} place="bottom">
      <Sheet background={options.background}>{content}</Sheet>
    </Overlay>,
    options,
  );
}

function open<T>(view: ReactNode, options: OverlayOptions): Promise<T | undefined> {
  const route = AppRouter.stack.push({
    kind: "dialog",
    name: options.name ?? "",
    arguments: options.arguments,
    transitionMs: options.transitionMs ?? defaultTransitionMs,
    render: () => view,
  });
  return route.result as Promise<T | undefined>;
}
