/*
 * Reloads the pinned messages behind a loading overlay and then opens them as a list, or tells why
 * there is none.
 */
import { AppRouter } from "../../core/navigation/app_router.ts";
import { showUnlessTold } from "../../kit/toast.ts";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import styles from "./live_room_messages_sheet.module.css";
import type { LiveTopMessage, RoomTips } from "./room_tips.ts";

/** Shows all that the host has pinned, as it is now. */
export async function openRoomMessages(roomTips: RoomTips, roomTitle: string): Promise<void> {
  // Marked before the wait, so nothing opens over a page the user has gone to meanwhile.
  const isStillHere = AppRouter.markPlace();
  await showLoadingWhile(roomTips.loaded.load());
  if (!isStillHere()) return;
  const { tips, loaded } = roomTips;
  const sheet = <LiveRoomMessagesSheet title={roomTitle} tips={tips} />;
  // Messages already held are shown even if the reload failed. Only with an empty list does
  // `isCurrent` matter: it parts "nothing pinned" from "couldn't be loaded".
  if (tips.length > 0) void showAppGeneralDialog(sheet, { label: "直播间消息" });
  else showUnlessTold(loaded.isCurrent ? "暂无直播间消息" : "加载失败，请稍后再试");
}

const LiveRoomMessagesSheet = ({ title, tips }: { title: string; tips: readonly LiveTopMessage[] }) => (
  <div className={styles.sheet}>
    <h2 id={useDialogTitleId()}>{title}</h2>
    <ul>
      {tips.map(({ id, createTime, message }) => (
        <li key={id}>
          <time>{createTime}</time>
          {message}
        </li>
      ))}
    </ul>
  </div>
);
