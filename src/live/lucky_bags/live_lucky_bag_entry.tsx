import type { LivePageController } from "../room/live_page_controller.ts";

/** The lucky bag that is being drawn. */
export function LiveLuckyBagEntry(_: { live: LivePageController }) {
  return null;
}
