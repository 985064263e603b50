/*
 * Draws the stream on the page of its room: the picture, what covers it while it loads or fails,
 * and the controls. It mounts the picture only while the manager's owner has its home on the page,
 * so the floating window can take the same player over. Playback state comes from the shared
 * stream, the layout from the room screen. A trouble excludes the loading cover, the play button
 * and the lower controls.
 */
import type { MouseEvent } from "react";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import { VideoPlace } from "../../ui/video/video_place.tsx";
import type { LiveRoom } from "../room/live_room.ts";
import { NetworkUnstableTip } from "../room/network_unstable_tip.tsx";
import { hasTrial, isPaidRoomLocked } from "../room/paid_access.ts";
import { useRoomScreen } from "../room/room_screen.ts";
import { useCloseRoom } from "../room/use_close_room.ts";
import { LiveOverlayManager } from "./live_overlay_manager.ts";
import { LivePlayerController } from "./live_player_controller.ts";
import styles from "./live_player_view.module.css";
import { isPictureComing, RoomStateBox, roomStateOf } from "./room_state_box.tsx";
import {
  StreamConnecting,
  StreamCover,
  StreamIconButton,
  StreamMuteButton,
  StreamPlayButton,
} from "./stream_view.tsx";

interface LivePlayerViewProps {
  room: LiveRoom;
  /** Fills the screen with the picture, or ends that. */
  onTurn: () => void;
  /**
   * Told of each tap that bubbles up here, those on buttons included.
   */
  onTap: (tap: MouseEvent) => void;
}

/** The stream on the page of its room, where it takes the room that it gets. */
export function LivePlayerView({ room, onTurn, onTap }: LivePlayerViewProps) {
  const { owner } = useView(Container.find(LiveOverlayManager));
  const { stream } = Container.find(LivePlayerController);
  const { player, state, isPaused, showsNetworkTip } = useView(stream);
  const { isLying, areControlsShown } = useRoomScreen();
  const trouble = roomStateOf(room, state);
  // Withholds only the box with the trouble; the trouble itself still hides the cover and the play
  // button. A locked room with a trial doesn't count.
  const isBehindWall = !hasTrial(room) && isPaidRoomLocked(room, Session.isSignedIn);
  const mayFill = room.isLandscape;
  // A portrait room is never filled, even on a lying screen, and so never gets the upper row.
  const isFilled = mayFill && isLying;
  const route = useRoute();
  const closeRoom = useCloseRoom();
  // Makes a handler that logs first, because the action may close the page.
  const logged = (action: string, act: () => void) => () => {
    room.logAction(action);
    act();
  };
  // The route may refuse, and then the page stays.
  const goBack = () => route.mayLeave() && route.close();
  // Used in both rows, which never show together: the upper one needs a lying screen, the lower
  // one an upright one.
  const muteButton = (
    <StreamMuteButton
      player={player}
      onMuted={(isMuted) => room.logAction("点击静音切换按钮", { isMuted })}
    />
  );
  const tap = (event: MouseEvent) => {
    // closest() finds the button even if the tap hit the icon inside it. Such a tap isn't logged
    // as one on the player, but is still passed on.
    if (!(event.target as Element).closest("button")) room.logAction("点击播放器区域(Widget层)");
    onTap(event);
  };
  // The play button starts the stream directly, since the manager's follow() leaves a paused
  // stream of the same room paused. The network tip appears for landscape rooms only.
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the controls are there for the keyboard all the time
    // biome-ignore lint/a11y/noStaticElementInteractions: as above
    <div
      className={styles.player}
      data-shape={mayFill ? "landscape" : "portrait"}
      data-live={room.shouldPlayStream}
      onClick={tap}
    >
      {owner.home === "page" && <VideoPlace player={player} />}
      {trouble && !isBehindWall && <RoomStateBox {...trouble} />}
      {!trouble && isPictureComing(room, stream) && (
        <StreamCover>
          <StreamConnecting text="加载中..." />
        </StreamCover>
      )}
      {!trouble && isPaused && <StreamPlayButton onTap={() => stream.start(room.playUrl)} />}
      <div className={styles.controls} data-shown={areControlsShown}>
        {isFilled && (
          <div className={`${styles.row} ${styles.top}`}>
            <BackArrowButton onTap={logged("点击播放器返回按钮(顶部左侧)", goBack)} />
            {player.isMuted && muteButton /* a browser may have silenced it */}
            <StreamIconButton
              label="关闭直播间"
              icon="assets/images/live/live_room_off.png"
              onTap={logged("点击直播间关闭按钮(顶部右侧)", closeRoom)}
            />
          </div>
        )}
        {!trouble && mayFill && !isLying && (
          <div className={`${styles.row} ${styles.bottom}`}>
            {muteButton}
            <StreamIconButton
              label="全屏"
              icon="assets/images/live/live_fullscreen.png"
              onTap={logged("点击全屏切换按钮", onTurn)}
            />
          </div>
        )}
      </div>
      {mayFill && showsNetworkTip && (
        <div className={styles.tip}>
          <NetworkUnstableTip stream={stream} />
        </div>
      )}
    </div>
  );
}
