/*
 * Decides what a live room says in place of its picture, and draws it. roomStateOf looks at the
 * room first and at the player's state last, so a room that is over, hasn't begun or is behind the
 * wall is explained whatever the player reports. RoomStateBox shows the resulting title and
 * optional second line.
 */
import { Session } from "../../core/session.ts";
import { formatDateTodayTomorrow } from "../../ui/format/date_text.ts";
import type { LiveRoom } from "../room/live_room.ts";
import { isPaidRoomLocked, payText } from "../room/paid_access.ts";
import { AppLivePlayerState, isLoadingPicture } from "./player_state.ts";
import type { RecoveringStream } from "./recovering_stream.ts";
import styles from "./room_state_box.module.css";

interface RoomState {
  title: string;
  more?: string;
}

/** Why there is no picture; null while there is one, or soon will be. */
export function roomStateOf(room: LiveRoom, state: AppLivePlayerState): RoomState | null {
  const { slogan, startTime } = room.detail;
  if (room.isOver) return { title: "直播已结束" };
  if (!room.hasBegun)
    return { title: slogan || "直播未开始", more: `${startTime && formatDateTodayTomorrow(startTime)}开播` };
  if (room.phase === "wall")
    return isPaidRoomLocked(room, Session.isSignedIn)
      ? { title: payText }
      : { title: "暂时无法观看", more: "请稍后再试" };
  // Playing, both loading states and unknown end in null, so a paused stream gets no box either.
  switch (state) {
    case AppLivePlayerState.leave:
    case AppLivePlayerState.failedBeforePlay:
      return { title: "主播暂时离开", more: "请稍候" };
    case AppLivePlayerState.networkDisconnected:
      return { title: "网络未连接", more: "请检查网络设置" };
    default:
      return null;
  }
}

/** Whether the user waits for a picture that is about to come. */
export const isPictureComing = (room: LiveRoom, { state, isOpen }: RecoveringStream): boolean =>
  isLoadingPicture(state) || (room.isConnecting && !isOpen);

/**
 * Without `more`, as for a room that is over or locked, only the title is drawn.
 */
export const RoomStateBox = ({ title, more }: RoomState) => (
  <div className={styles.box} role="status">
    <p className={styles.title}>{title}</p>
    {more && <p className={styles.more}>{more}</p>}
  </div>
);
