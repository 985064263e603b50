import type { LivePageController } from "../room/live_page_controller.ts";

/** The plans and packs that the host shows. */
export function LiveGoodsCarousel(_: { live: LivePageController }) {
  return null;
}
