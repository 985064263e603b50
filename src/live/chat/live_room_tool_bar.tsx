import type { LivePageController } from "../room/live_page_controller.ts";

/** Where one writes, gives, buys and asks. */
export function LiveRoomToolBar(_: { live: LivePageController }) {
  return null;
}
