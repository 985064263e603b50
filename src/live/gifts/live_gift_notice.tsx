import type { LivePageController } from "../room/live_page_controller.ts";

/** Who gives what. */
export function LiveGiftNoticeView(_: { live: LivePageController }) {
  return null;
}
