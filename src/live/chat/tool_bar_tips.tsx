import type { LivePageController } from "../room/live_page_controller.ts";

/** The bubbles above the tool bar. */
export function LiveToolBarTipLayer(_: { live: LivePageController }) {
  return null;
}
