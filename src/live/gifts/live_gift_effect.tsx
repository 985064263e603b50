import type { LivePageController } from "../room/live_page_controller.ts";

/** The pictures that gifts bring. */
export function LiveGiftEffectView(_: { live: LivePageController }) {
  return null;
}
