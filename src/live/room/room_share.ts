/*
 * Builds the title, text and link with which a live room is shared, and shows the share sheet for
 * them. The title depends on whether the room is on air; otherwise it gives the start time.
 */
import { Settings } from "../../core/environment/settings.ts";
import { Session } from "../../core/session.ts";
import { type ShareContent, shareBaseUrl } from "../../media/share/share_content.ts";
import { ShareSheet } from "../../media/share/share_sheet.tsx";
import { formatDateTodayTomorrow } from "../../ui/format/date_text.ts";
import { type LiveRoomDetailModel, onAir } from "./live_room_api.ts";

/** The scene whose domain the links get. */
const shareKey = "wxzbj";

export function shareContentOf(room: LiveRoomDetailModel): ShareContent {
  const { expertId, expertName, startTime, status, title, image } = room;
  // An empty user id also becomes "0", hence || and not ??. The order here is the order in the
  // link, which the test compares as a whole.
  const query = new URLSearchParams({ source: "weChat", uid: Session.userId || "0", sr: Settings.appId });
  return {
    title: expertName + (status === onAir ? "正在直播" : `${formatDateTodayTomorrow(startTime)}开播`),
    content: title,
    image,
    url: `${shareBaseUrl(shareKey)}/live/${encodeURIComponent(expertId)}?${query}`,
  };
}

export const shareRoom = (room: LiveRoomDetailModel): Promise<void> =>
  ShareSheet.show(shareContentOf(room), { shareKey, barrierColor: "transparent" });
