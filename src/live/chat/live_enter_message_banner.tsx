import type { LivePageController } from "../room/live_page_controller.ts";

/** Who has just come in. */
export function LiveEnterMessageBanner(_: { live: LivePageController }) {
  return null;
}
