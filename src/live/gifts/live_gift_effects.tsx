import type { LivePageController } from "../room/live_page_controller.ts";

/** The gifts that are given in a room, one after the other. */
export function LiveGiftEffects(_: { live: LivePageController }) {
  return null;
}
