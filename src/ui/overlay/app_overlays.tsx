import type { ReactNode } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import type { RouteSpec } from "../../kit/page_stack.ts";
import { Overlay, type OverlayProps } from "./overlay.tsx";
import { Sheet } from "./sheet.tsx";

export interface OverlayOptions extends Omit<OverlayProps, "place" | "children"> {
  /** For the observers of the page stack. */
  name?: string;
  arguments?: unknown;
  transitionMs?: number;
  /** The app opens it by itself: it stays when what lies below it closes. */
  standsAlone?: boolean;
}

interface SheetOptions extends OverlayOptions {
  /** Fills a panel with round top corners behind the content. Without it the content draws its own. */
  background?: string;
  /** Of that panel, in points. */
  cornerRadius?: number;
}

/**
 * Shows `content` in the middle of the screen, over the current page. Content closes itself with
 * `useRoute().close(result)`; the result is undefined when the user goes back or taps beside it.
 */
export const showAppDialog = <T,>(content: ReactNode, options?: OverlayOptions) =>
  open<T>(content, { ...options, place: "centre" });

/** Like `showAppDialog`, for content that places itself: it lies at the bottom and may fill the screen. */
export const showAppBottomSheet = <T,>(content: ReactNode, options?: OverlayOptions) =>
  open<T>(content, { ...options, place: "bottom" });

/** Shows `content` as a sheet that rises from the bottom edge and can be dragged shut. */
export const showAppGeneralDialog = <T,>(
  content: ReactNode,
  { background, cornerRadius = 10, ...options }: SheetOptions = {},
) =>
  open<T>(
    <Sheet background={background} cornerRadius={cornerRadius}>
      {content}
    </Sheet>,
    { ...options, leavingMs: 250, useSafeArea: false, place: "bottom" },
  );

function open<T>(
  content: ReactNode,
  options: OverlayOptions & Pick<OverlayProps, "place"> & Pick<RouteSpec, "leavingMs">,
): Promise<T | undefined> {
  const { name = "", transitionMs = 200, leavingMs, arguments: args, standsAlone, ...overlay } = options;
  const render = () => <Overlay {...overlay}>{content}</Overlay>;
  const spec = { name, arguments: args, transitionMs, leavingMs, standsAlone, render };
  return AppRouter.stack.push({ kind: "dialog", ...spec }).result as Promise<T | undefined>;
}
