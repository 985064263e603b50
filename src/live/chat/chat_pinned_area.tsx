import type { LivePageController } from "../room/live_page_controller.ts";

/** What the host has pinned, what was said to this user, and the next broadcast. */
export function ChatPinnedArea(_: { live: LivePageController }) {
  return null;
}
