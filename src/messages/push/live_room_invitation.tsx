/*
 * Fetches a live room and shows it in a dialog whose button leads into the room. The place where
 * the user is gets marked before the request and compared after it, so a late reply opens nothing
 * over another page. The dialog then decides by the room's status whether entering is still
 * possible, has the user log in if need be, and only then closes, reports the visit and opens the
 * room.
 */
import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { uploadUserBehavior } from "../../core/net/behaviour_api.ts";
import { Session } from "../../core/session.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { showToastMessage } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { LiveApi, type LiveRoomDetailModel, onAir } from "../../live/room/live_room_api.ts";
import { openLiveRoom } from "../../pages/live_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";
import styles from "./live_room_invitation.module.css";

interface Invitation {
  /**
   * Text, because it is taken from a link as it stands; it becomes a number only for the request.
   */
  liveId: string;
  /** Whose invitation it is. */
  salesId: string;
}

const followedInvitation = 4;
/**
 * By this name an invitation that is still open is found and closed when the next one arrives.
 */
const dialogName = "live_room_invitation";

/** Shows a live room to which somebody has invited the user. Gives false when there is none, or the user has gone on. */
export async function inviteToLiveRoom({ liveId, salesId }: Invitation): Promise<boolean> {
  // A link has asked for it; a code that the user has copied elsewhere has not.
  const isStillHere = Unasked.isRunning ? AppRouter.markPlace() : AppRouter.markPlaceForPage();
  // Taken before the await like the place above, since what Unasked says now needn't hold any more
  // when the reply arrives.
  const showDialog = Unasked.keep(showAppDialog);
  // "12" gives 12 and "5abc" gives 5, while "abc" gives NaN and so 0. The server is asked in each
  // case, and a missing room ends the matter below.
  const { data: room } = await LiveApi.fetchRoom({ liveId: Number.parseInt(liveId, 10) || 0, expertId: "" });
  if (!room || !isStillHere()) return false;
  // This happens only once the new room is known, so an invitation to a missing room leaves the
  // older dialog open.
  AppRouter.stack.routes.find(({ name }) => name === dialogName)?.close();
  // Not awaited: the result true means that the dialog was shown, not that the user went into the
  // room.
  void showDialog(<LiveStartedDialog room={room} salesId={salesId} />, {
    name: dialogName,
    label: "直播邀请",
    standsAlone: true,
  });
  return true;
}

function LiveStartedDialog({ room, salesId }: { room: LiveRoomDetailModel; salesId: string }) {
  const { close } = useRoute();
  const { liveId, expertId, expertName, expertLogo, title, image, status } = room;
  const enter = async () => {
    // Every status above onAir counts as ended. One below it passes, so a room that hasn't begun
    // can be opened too.
    if (status > onAir) {
      close();
      return showToastMessage("本场直播已结束");
    }
    // Logging in comes before closing, so whoever breaks it off finds the invitation still open.
    if (!(await Session.ensureLoggedIn())) return;
    close();
    // Not awaited, so a slow or failed report doesn't keep the user from the room; its outcome is
    // only logged.
    void uploadUserBehavior(followedInvitation, String(liveId), salesId).then((success) =>
      AppLogger.info("Deeplink", success ? "行为统计成功" : "行为统计失败"),
    );
    PageTrailService.recordPage(PageType.copy);
    await openLiveRoom({ liveId, expertId });
  };
  return (
    <div className={styles.dialog}>
      <div className={styles.card}>
        <div className={styles.host}>
          <ExpertAvatarImage src={expertLogo} diameter={40} />
          <span className={styles.name}>{expertName}</span>
        </div>
        <AppImage src={image} width="100%" height="auto" radius={8} className={styles.picture} />
        <p className={styles.title}>{title}</p>
        <button type="button" className={styles.enter} onClick={enter}>
          进入直播间
        </button>
      </div>
      <button type="button" aria-label="关闭" onClick={() => close()}>
        <AppImage src="assets/images/common/close_white.png" width={32} />
      </button>
    </div>
  );
}
