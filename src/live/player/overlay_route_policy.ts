import { isLiveRoomPath } from "../../core/navigation/live_room_path.ts";
import { openLogin, openPhoneBinding } from "../../pages/account_pages.ts";
import type { StreamOwnerEvent } from "./stream_owner.ts";

/** Whoever signs in on the way stays in the room. */
const loginPaths: string[] = [openLogin.path, "/login/code", openPhoneBinding.path];

/** What it means for the stream of a live room that the page at `path` is on top now. */
export function eventOfPage(path: string): StreamOwnerEvent | null {
  if (isLiveRoomPath(path)) return "roomShown";
  return loginPaths.includes(path) ? null : "roomLeft";
}
